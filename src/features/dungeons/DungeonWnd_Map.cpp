/*
 * Shows the strip of chapters, on which the page of the battles and the guild war both build. The
 * open tab decides what a tap on a chapter does: it fires SelectChapterEvent for the battles' page
 * or opens the guild's window. That page in turn calls SwitchingMode, ChapterNode and ScrollTo to
 * set the mode and to find the entry under which it hangs its list. Entries and rows of the
 * chapter table share one index, so the strip has to be filled from Chapters() in its own order.
 */
#include "features/dungeons/DungeonWnd_Map.h"

#include "engine/RectTransform.h"
#include "engine/Shown.h"
#include "engine/Tween.h"
#include "engine/ui/Layout.h"
#include "engine/ui/TextLayout.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/dungeons/DungeonChildWnd_Battle.h"
#include "features/teams/TeamController.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<DungeonWnd_Map, WindowBase>();

// Begins the tutorial dungeon if the main task asks for it, else opens the map; refuses a player who is in a team.
void EnterDungeon() {
    // The tutorial goes first: once it has begun, neither the team check nor the map follows.
    if (Features::StartGuidePve()) return;
    if (Game::Get<TeamController>().CheckAlone()) OpenWindow("DungeonWnd_Map");
}
const HubButton sButton{{.name = "Button_Skill", .press = EnterDungeon, .unlock = {{ClientBuildingType::Battle}}}};
const TabPage sBattles{"DungeonChildWnd_Battle", "DungeonWnd_Map", 0};
constexpr int kBattles = 0;  // the tab of the battles

// The index of a row here is also the index of its entry in m_ChapterItems. ChapterNode,
// OnSelectChapter and RefreshOccupy rely on that.
const auto& Chapters() { return ChapterBaseManager::instance().Rows(); }

// Returns whether the player may open the tab, and tells him if not: the guild war is only for members of a guild.
bool CheckTab(int tab) {
    constexpr int kNoGuild = 31013;
    const bool isAllowed = tab == kBattles || Features::IsJoinGuild();
    if (!isAllowed) TipsWnd::ShowText(kNoGuild);
    return isAllowed;
}

}  // namespace

void DungeonWnd_Map::InitData(int tab, int battleId) {
    // A negative tab leaves both the tab and the stored battle as they were.
    if (tab < 0) return;
    TabWindowBase::InitData(tab);
    // 0 stands for no particular battle, and negative ids are turned into it.
    m_BattleId = std::max(battleId, 0);
}

void DungeonWnd_Map::AfterInit() {
    mStrip = Find<engine::ScrollView>("Strip");
    engine::Node* strip = Find("Chapter");
    m_ChapterItems = UIGridTool(strip, Find("ChapterItem", strip));
    m_Tips_Guild = Find("Tips_Guild");
    SetTabRoot(
        Find("Tab"),
        [this](int tab, WindowBase* page) {
            if (tab != kBattles) SwitchingMode(Info::Player);  // the battles' page sets its own mode
            GuildSelect(-1);
            // Taken out and set to 0, so the battle is used for one choice of a tab; a later
            // return to the battles does not jump to it again.
            const int battle = std::exchange(m_BattleId, 0);
            const bool isLookedAt = page->IsVisible() && !battle;  // an open page keeps its battle
            // The page's InitData just stores where to begin, and its AfterShow reads that. With 0
            // it goes by the main task.
            if (tab == kBattles && !isLookedAt) static_cast<DungeonChildWnd_Battle*>(page)->InitData(battle);
        },
        [](int tab, WindowBase*) { return CheckTab(tab); });
    RegisterEventClick("CloseBtn", [this] { Close(); });
}

void DungeonWnd_Map::InitSubWindow() { AddPages(Find("Info")); }

// A tab that is refused gives way to the battles, which are open to everyone; CheckTab has then
// already told the player why.
int DungeonWnd_Map::TabFor(int wanted) { return CheckTab(wanted) ? wanted : kBattles; }

void DungeonWnd_Map::AfterShow() {
    Listen<ChapterEvent::GuildWarChapterInfoEvent>(&DungeonWnd_Map::RefreshOccupy);
    // Passed battles and the player's level both decide which chapters are locked, so either
    // change redraws them.
    Listen<ChapterEvent::CheckPointInfoEvent>(&DungeonWnd_Map::ShowChapters);
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&DungeonWnd_Map::ShowChapters);
    // The row of tabs is of use only with a second page and once the guild is unlocked.
    SetActive("Tab", ChildWndCount() > 1 && !Features::IsLocked(ClientBuildingType::Guild, 0));
    // RefreshOccupy draws flags on the chapters' entries, which are filled when a page sets its
    // mode, so it waits for the page. It first shows what is known already; news of the war then
    // arrives as GuildWarChapterInfoEvent and draws the flags again.
    ShowPageSoon([this] {
        RefreshOccupy();
        Features::ReqGuildWarMapInfo();
    });

    engine::Node* cover = Find("LoadBg");
    engine::SetOpacity(cover, 1);
    engine::FadeTo(cover, 0, 1).SetRealTime();
}

void DungeonWnd_Map::BeforeClose() {
    SetActive(m_Tips_Guild, false);
    GuildSelect(-1);
    // Forgets a battle that no tab has used, so it cannot turn up at the next opening.
    m_BattleId = 0;
}

// ---- The chapters

void DungeonWnd_Map::ShowChapters() {
    m_ChapterItems.Fill(Chapters(), [this](engine::Node* item, const ChapterBase& chapter, int index) {
        SetPicture("Picture", "Map", chapter.chapterBg, item);
        SetText("Title", chapter.title, item);
        SetText("ChapterName", chapter.chapterName, item);
        SetActive("Simple", m_Mode == Info::Player, item);
        SetActive("Hard", m_Mode == Info::CustomsPass, item);
        SetActive("Nightmare", m_Mode == Info::Nightmare, item);
        // Depends on the mode as well as the chapter, which is why SwitchingMode fills the whole
        // strip again. Locked chapters keep their click, and OnSelectChapter explains what is
        // missing.
        SetActive("Locked", !Game::Get<ChapterController>().ChapterStatus(chapter.id, m_Mode), item);
        RegisterEventClick(Find("Picture", item), [this, index] { OnSelectChapter(index); });
    });
}

engine::Node* DungeonWnd_Map::ChapterNode(int chapterId) const {
    for (size_t index = 0; index < Chapters().size(); ++index)
        if (Chapters()[index].id == chapterId) return m_ChapterItems.Get(static_cast<int>(index));
    // Reached for an id that is not in the table; ScrollTo and the page of the battles both test
    // for it.
    return nullptr;
}

void DungeonWnd_Map::SwitchingMode(Info mode) {
    // Must be set before ShowChapters, which reads it for the faces and the locks.
    m_Mode = mode;
    SetActive("Chapter_Hard", mode == Info::CustomsPass);
    SetActive("Chapter_Nightmare", mode == Info::Nightmare);
    ShowChapters();
}

// Scrolls the chapter's left edge to the left of the screen, as far as the strip reaches.
void DungeonWnd_Map::ScrollTo(int chapterId) {
    const engine::Node* chapter = ChapterNode(chapterId);
    if (!chapter) return;
    const float from = mStrip->Position().x;
    const auto step = [this, chapterId, from](float part) {
        constexpr float kMargin = 40;
        // The entry is looked up and measured anew at each step, because the strip can be refilled
        // or change its layout during the 0.3 seconds.
        const engine::Node* item = ChapterNode(chapterId);
        const float room = mStrip->Content()->Rect()->Size().x - mStrip->Viewport()->Rect()->Size().x;
        // With no room to scroll, the division below would be by zero or turn the direction round.
        if (!item || room <= 0) return;
        const float left = item->Rect()->AnchoredPosition().x - item->Rect()->Size().x * item->Rect()->Pivot().x;
        // The position is a share of the room from 0 to 1. With a content of 3000 and a viewport
        // of 1000 the room is 2000; a left edge at 900 gives (900 - 40) / 2000 = 0.43. The clamp
        // holds the last chapters at 1.
        const float to = std::clamp((left - kMargin) / room, 0.0f, 1.0f);
        // Ends any movement left from the player's swipe, which would pull against the position
        // set here.
        mStrip->StopMoving();
        mStrip->SetPosition({from + (to - from) * part, 0});
    };
    engine::TweenValue(mStrip->node(), "chapter", 0.3f, step).SetRealTime();
}

// Tells the page of the battles which chapter was chosen; on the guild's tab, opens the war over the chapter.
void DungeonWnd_Map::OnSelectChapter(int index) {
    constexpr int kNotReleased = 31030, kNeedsLevel = 200;
    const ChapterBase& chapter = Chapters()[static_cast<size_t>(index)];
    const auto& battles = ChapterController::Battles(chapter, m_Mode);
    // The first battle in the present mode stands for the chapter: without it, or with IfOpen at
    // 1, the chapter counts as not released.
    const auto* first = battles.empty() ? nullptr : BattleBaseManager::instance().Find(battles.front());
    if (!first || first->IfOpen == 1) return TipsWnd::ShowText(kNotReleased);
    if (!Game::Get<ChapterController>().BattleStatus(first->id))
        return ChapterController::TellWhyLocked(*first, kNeedsLevel);
    if (CurrentTabIndex() == kBattles)
        Game::EventMgr().FireNow(ChapterEvent::SelectChapterEvent{chapter.id});
    else
        GuildSelect(index);
}

// ---- The guild war

void DungeonWnd_Map::GuildSelect(int index) {
    // An entry may be missing, for instance before the strip is filled, so the mark is then
    // skipped.
    const auto mark = [this](int chapter, bool shown) {
        if (engine::Node* item = m_ChapterItems.Get(chapter)) SetActive("ChapterIconSelect", shown, item);
    };
    // The old mark goes before the new index is stored, so at most one chapter is marked. An index
    // of -1 only clears the choice.
    if (m_ChapterIndex >= 0) mark(m_ChapterIndex, false);
    m_ChapterIndex = index;
    if (index < 0) return;
    mark(index, true);
    // Passes the row's index, not the chapter's id.
    OpenWindow("BattleInfoWnd_GuildFight", index);
}

void DungeonWnd_Map::RefreshOccupy() {
    const bool isKnown = !Features::GetDeclareWarInfo.Missing();
    for (size_t index = 0; index < Chapters().size(); ++index) {
        engine::Node* flag = Find("Bg", m_ChapterItems.Get(static_cast<int>(index)));
        const int id = Chapters()[index].id;
        // While nothing provides the guild war's data, an empty record is used; its empty name
        // hides the flag.
        const auto war = isKnown ? Features::GetDeclareWarInfo(id) : Features::DeclaredWar();
        SetActive(flag, !war.guildName.empty());
        if (war.guildName.empty()) continue;
        SetPicture("FlagIcon", "GuildFlag", war.flag, flag);
        // The tips show only while the flag is held down. The id is captured instead of the
        // record, so ShowGuildTips asks for the data as it is at that moment.
        RegisterEventClickDown(flag, [this, id, flag] { ShowGuildTips(id, flag); });
        RegisterEventClickUp(flag, [this] { SetActive(m_Tips_Guild, false); });
    }
}

void DungeonWnd_Map::ShowGuildTips(int chapterId, engine::Node* flag) {
    constexpr int kHolder = 31021, kRate = 12139;
    const auto war = Features::GetDeclareWarInfo(chapterId);
    // The guild may have lost the chapter since the flag was drawn; no tips appear then.
    if (war.guildName.empty()) return;
    m_Tips_Guild->SetPosition(flag->Position());
    SetText("Name", CommonHelper::Format(kHolder, engine::PlainWords(war.guildName)), m_Tips_Guild);
    SetText("Rate", CommonHelper::Format(kRate, war.rate), m_Tips_Guild);
    SetActive(m_Tips_Guild, true);
}

}  // namespace VurHotfixRunTime
