#include "features/home/farm/FarmBaseWnd.h"

#include "engine/Tween.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataController.h"
#include "features/friends/FriendController.h"
#include "features/home/farm/ManorController.h"
#include "features/home/farm/ManorEvent.h"
#include "features/remind/RemindController.h"
#include "features/settings/SettingController.h"
#include "protocol/Friend.h"
#include "protocol/ManorCommands.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"
#include "ui/boxes/ConfirmBoxWnd.h"
#include "ui/people/PersonCell.h"
#include "ui/shared/Checks.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"
#include "ui/tips/TipsHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

namespace {

ManorController& Manor() { return Game::Get<ManorController>(); }

// Sows the crop on the next free plot.
void Plant(const CropBase& crop) {
    constexpr int kNotHere = 354, kNoSeed = 830, kNoPlot = 328, kQuestion = 324;
    if (!Manor().IsInOwnFarm()) return TipsWnd::ShowText(kNotHere);
    if (!Rules::IsEnough(crop.ID, 1)) return TipsWnd::ShowText(kNoSeed);
    const int plot = Manor().NullLand();
    if (plot < 0) return TipsWnd::ShowText(kNoPlot);
    const auto& [money, price] = crop.useCost;
    const auto plant = [plot, seed = crop.ID] { Manor().ReqPlantAdd(plot, seed); };
    if (!Game::Get<SettingController>().TipState(SettingController::FarmTip)) return plant();
    ConfirmBoxWnd::ShowConFirmBox(CommonHelper::Format(kQuestion, crop.cropName, Amount(money, price)),
                                  ConfirmBoxWnd::Farm, plant, [] {});
}

}  // namespace

static const auto sType = Describe<FarmBaseWnd, WindowBase>();

void FarmBaseWnd::AfterInit() {
    constexpr float kHold = 0.4f;
    mEffects = AddComponent<WndPlayEffectComponent>();
    mTags.emplace(Find("Tags"), [this](auto&) { VerticalChange(); });
    mItemVertical.Use(Find("ItemView"));
    mItemVertical.OnShow([](ItemBox& box) {
        const bool canPlant = Manor().IsInOwnFarm() && Manor().NullLand() >= 0 && box.ItemData->Count > 0;
        box.Mark(EItemMark::Dot, canPlant);
        UIHelper::GreyImage(box.Icon, box.ItemData->Count == 0);
    });
    mItemVertical.OnClick([](ItemBox& box) {
        if (const auto* crop = CropBaseManager::instance().Find(box.ItemData->ID())) Plant(*crop);
    });
    mItemVertical.OnHold(
        kHold, [](ItemBox& box) { TipsHelper::ShowItemTips(box.ItemGo, box.ItemData, OpenBuildingType::Store); });
    mFriVertical.Use(Find("FriView"));
    RegisterEventClick("ChatBtn", [] { OpenWindow("ChatWnd"); });
    RegisterEventClick("ShopBtn", [] { OpenWindow("FarmShopWnd"); });
    RegisterEventClick("ExitBtn", [] { Manor().ReqExitFarm(); });
    RegisterEventClick("BackBtn", [this] { GoHome(); });
    RegisterEventClick("TipsBtn", [] {
        WindowBase* log = Game::WindowsMgr().FindWindowByName("FarmTIpsWnd");
        log && log->IsVisible() ? log->Close() : static_cast<void>(OpenWindow("FarmTIpsWnd"));
    });
}

void FarmBaseWnd::AfterShow() {
    Listen<OwnedEvent>(&FarmBaseWnd::RefreshMoney);
    Listen<OwnedEvent>(&FarmBaseWnd::RefreshCrops);
    Listen<ManorEvent::ManorSysInfoEvent>(&FarmBaseWnd::OnEntered);
    Listen<ManorEvent::EnterFarmEvent>(&FarmBaseWnd::OnEntered);
    Listen<ManorEvent::PlantAddEvent>(&FarmBaseWnd::VerticalChange);
    Listen<ManorEvent::UpdateFarmLandEvent>(&FarmBaseWnd::VerticalChange);
    Listen<ManorEvent::OpenFarmLandEvent>(&FarmBaseWnd::RefreshCrops);
    Listen<ManorEvent::DailyCountsEvent>(&FarmBaseWnd::RefreshDailyCounts);
    Listen<ManorEvent::DailyCountsEvent>(&FarmBaseWnd::VerticalChange);  // marks friends only while thefts are left
    Listen<ManorEvent::LandEffectEvent>(&FarmBaseWnd::OnLandEffect);
    engine::Node* cover = Find("LoadBg");
    engine::FadeTo(cover, 1, 0);
    engine::FadeTo(cover, 0, 1);
    mTags->Select(Crops);
    OnEntered();
    RefreshMoney();
    Game::Get<RemindController>().EnterBubble(Build_Bubble::Manor);
}

void FarmBaseWnd::OnEntered() {
    SetActive("Bg", false);
    RefreshFarm();
    RefreshDailyCounts();
    VerticalChange();
}

void FarmBaseWnd::RefreshFarm() {
    constexpr int kOwn = 353, kFriends = 334;
    const auto& master = Manor().mCurrentFarmInfo().Master;
    const std::string name = engine::PlainWords(
        Manor().IsInOwnFarm() || !master ? Game::Get<CharacterDataController>().Name() : master->PlayerName);
    SetText("FarmName",
            Manor().IsInOwnFarm() ? CommonHelper::GetTranslate(kOwn) : CommonHelper::Format(kFriends, name));
    SetText("PlayerName", name);
}

void FarmBaseWnd::RefreshDailyCounts() {
    SetText("WaterNumText", ManorController::kDailyLimit - Manor().WaterNum());
    SetText("StoleNumText", ManorController::kDailyLimit - Manor().StoleNum());
}

void FarmBaseWnd::RefreshMoney() {
    SetText("TongBiText", Rules::CountOwned(KnownItem::Copper));
    SetText("YuanBaoText", Rules::CountOwned(KnownItem::Gold));
}

// ---- The lists of seeds and friends

void FarmBaseWnd::VerticalChange() {
    const bool isFriends = mTags->GetSelectTagIndex() == Friends;
    SetActive("ItemView", !isFriends);
    SetActive("FriView", isFriends);
    SetActive("Nofri", isFriends && Game::Get<FriendController>().Friends().empty());
    isFriends ? RefreshFriends() : RefreshCrops();
}

void FarmBaseWnd::RefreshCrops() {
    std::vector<ItemList::Item> seeds;
    for (const CropBase& crop : CropBaseManager::instance().Rows()) {
        seeds.push_back(ItemData::Spawn());
        seeds.back()->Init(crop.ID, static_cast<int>(Rules::CountOwned(crop.ID)));
    }
    mItemVertical.Show(std::move(seeds));
}

void FarmBaseWnd::RefreshFriends() {
    std::vector<FriendController::Person> people;
    for (const auto& person : Game::Get<FriendController>().Friends()) people.push_back(person.mPlayerBaseData);
    using Person = Msg::OtherPlayerBaseData;
    mFriVertical.Fill(people, &Person::PlayerId, [this](engine::Node* cell, const Person& person) {
        PersonCell::Show(cell, PersonInfo::Of(person));
        SetActive("Reward", Manor().CanStealFrom(person.PlayerId), cell);
        SetActive("SelectBg", Manor().MasterId() == person.PlayerId, cell);
        RegisterEventClick(cell, [this, id = person.PlayerId] { GoTo(id); });
    });
}

// ---- Going to other farms

void FarmBaseWnd::GoTo(int64_t playerId) {
    constexpr int kIsHere = 474, kOnTheWay = 811;
    if (Manor().MasterId() == playerId) return TipsWnd::ShowText(kIsHere);
    SetActive("Bg", true);
    SetText("Flush_Text", CommonHelper::GetTranslate(kOnTheWay));
    mGoing.SendAwaiting<L2C_EnterFarmCommand>([playerId] { Manor().ReqEnterFarm(playerId); });
}

// Hides the notice that the player is on the way to a farm, once no answer is awaited.
void FarmBaseWnd::UpdateOneSecond(float) {
    if (!mGoing.IsWaiting()) SetActive("Bg", false);
}

void FarmBaseWnd::GoHome() {
    constexpr int kIsHere = 468;
    if (Manor().IsInOwnFarm()) return TipsWnd::ShowText(kIsHere);
    Manor().ReqEnterOwnFarm();
}

void FarmBaseWnd::OnLandEffect(const ManorEvent::LandEffectEvent& event) {
    if (event.parent) mEffects->PlayEffect(event.EffectID, event.parent);
}

}  // namespace VurHotfixRunTime
