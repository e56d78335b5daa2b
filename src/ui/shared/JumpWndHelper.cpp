#include "ui/shared/JumpWndHelper.h"

#include "rules/KnownItem.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kNotOpenYet = 12125;
constexpr int kEnterSearchMap = 1;  // id of the event at which the element scripts open the search map

void JumpToBuilding(ClientBuildingType type, int page) {
    JumpWndHelper::JumpWnd(JumpMainWnd::Building, static_cast<int>(type), page);
}

const TabPage* PageOf(std::string_view host, int tab) {
    const auto found = std::ranges::find_if(
        TabPage::All(), [&](const TabPage* page) { return page->host == host && page->tab == tab; });
    return found == TabPage::All().end() ? nullptr : *found;
}

// Returns whether the player has unlocked a building's page; if not, a tip says so. Asks the page's tab, because
// FunctionBase numbers pages differently.
bool CheckPageOpen(ClientBuildingType type, int page) {
    const TabPage* building = PageOf("BuildingWnd", static_cast<int>(type));
    const TabPage* tab = building ? PageOf(building->page, page) : nullptr;
    // The guild's tabs are not asked: they are hidden from players without a guild, who may join one.
    if (!tab || !tab->options.isShown || type == ClientBuildingType::Guild)
        return JumpWndHelper::FunctionOpen(type, page + 1);
    if (tab->options.isShown()) return true;
    TipsWnd::ShowText(kNotOpenYet);
    return false;
}

void OpenBuilding(int building, int page) {
    const auto type = static_cast<ClientBuildingType>(building);
    if (!CheckPageOpen(type, page)) return;
    constexpr int kFirstPageOfMembers = 2, kToJoin = 0;  // from page 2 on, the guild's pages are for members
    const bool isStranger = type == ClientBuildingType::Guild && !Features::IsJoinGuild();
    if (isStranger && page >= kFirstPageOfMembers)
        TipsWnd::ShowText(kNotOpenYet);
    else
        OpenWindow("BuildingWnd", building, isStranger ? kToJoin : page);
}

}  // namespace

bool JumpWndHelper::FunctionOpen(ClientBuildingType type, int index) { return CheckUnlocked(type, std::max(index, 0)); }

void JumpWndHelper::JumpWnd(const std::vector<int32_t>& wndId, WindowBase* window) {
    const auto entry = [&wndId](size_t index) { return index < wndId.size() ? wndId[index] : None; };
    if (wndId.empty()) return;
    const auto mainWnd = static_cast<JumpMainWnd>(wndId.front());
    if (mainWnd != JumpMainWnd::Fight)
        JumpWnd(mainWnd, entry(1), entry(2), window);
    else if (wndId.size() > 1)
        Features::ReqTransferFight(wndId[1]);
}

void JumpWndHelper::JumpWnd(JumpMainWnd mainWnd, int childWnd1, int childWnd2, WindowBase* window) {
    using enum ClientBuildingType;
    if (window) window->ManualClose();
    const auto open = [](ClientBuildingType type, int index, const char* name, auto... values) {
        if (FunctionOpen(type, index)) OpenWindow(name, values...);
    };
    switch (mainWnd) {
        case JumpMainWnd::Farm:
            if (FunctionOpen(Farm)) Features::EnterOwnFarm();
            break;
        case JumpMainWnd::FarmShop: OpenWindow("FarmShopWnd"); break;
        case JumpMainWnd::Npc:
        case JumpMainWnd::Task: open(Npc, childWnd1 + 1, "TaskWnd", childWnd1); break;
        case JumpMainWnd::Building: OpenBuilding(childWnd1, childWnd2); break;
        case JumpMainWnd::Chat: OpenWindow("ChatWnd", childWnd1); break;
        case JumpMainWnd::Bag: open(Bag, 0, "PackWnd", childWnd1, childWnd2); break;
        case JumpMainWnd::Friend: open(Friend, 0, "FriendWnd", childWnd1); break;
        case JumpMainWnd::Dungeon:
            if (FunctionOpen(Battle) && !Features::StartGuidePve()) OpenWindow("DungeonWnd_Map", childWnd1, childWnd2);
            break;
        case JumpMainWnd::Team: open(Team, 0, "TeamWnd", childWnd1); break;
        case JumpMainWnd::Arena: open(Arena, childWnd1, "ArenaWnd", childWnd1); break;
        case JumpMainWnd::Summon: open(Summon, childWnd1, "SummonWnd", childWnd1); break;
        case JumpMainWnd::Boss: open(Boss, 0, "BossWnd"); break;
        case JumpMainWnd::DailyChallenges: open(DailyChanllenge, childWnd1, "DailyChallengeWnd", childWnd1); break;
        case JumpMainWnd::Tower: open(Tower, childWnd1, "LingLongTowerWnd"); break;
        case JumpMainWnd::DailyTask: OpenWindow("TaskWndActivity"); break;
        case JumpMainWnd::Recharge: OpenWindow("RechargeWnd", childWnd1); break;
        case JumpMainWnd::GoldShop: OpenWindow("MallWnd"); break;
        case JumpMainWnd::Pet: open(Pet, childWnd1, "PetWnd", childWnd1); break;
        case JumpMainWnd::Infinite:
            if (FunctionOpen(Infinite, childWnd1)) JumpToBuilding(Infinite, 0);
            break;
        case JumpMainWnd::Recast:
            if (FunctionOpen(Tiejiangpu, 7)) JumpToBuilding(Tiejiangpu, 2);
            break;
        case JumpMainWnd::ItemSynthesisIntensify:
            OpenWindow("EquipMentWnd_ItemSynthesisWnd", KnownItem::IntensifyStone);
            break;
        case JumpMainWnd::ItemSynthesisChange:
            OpenWindow("EquipMentWnd_ItemSynthesisWnd", KnownItem::ChangeStone);
            break;
        case JumpMainWnd::Fight: break;  // needs a task's id, which only jump lists give
        case JumpMainWnd::SearchMap:
            if (FunctionOpen(Discovery)) Features::TriggerEvent(kEnterSearchMap, nullptr);
            break;
        case JumpMainWnd::Abyss: open(Quest, 0, "AbyssWnd"); break;
        case JumpMainWnd::Cemetery:
            if (FunctionOpen(Cemetery, childWnd1)) JumpToBuilding(Cemetery, 0);
            break;
        case JumpMainWnd::Special_CookWnd_1:
            if (FunctionOpen(Jiulou, 3)) JumpToBuilding(Jiulou, 2);
            break;
        case JumpMainWnd::Special_Competition: Features::ShowCompetition(childWnd1); break;
    }
}

}  // namespace VurHotfixRunTime
