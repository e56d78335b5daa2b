/*
 * Shows the battles of one chapter and lets the player choose one. InitData only stores chapter,
 * mode and place in the list; AfterShow then draws them and opens the chosen battle a frame later.
 * A change of chapter or mode ends in RefreshChapter, which hangs the list under the chapter's
 * entry on the map, and RefreshBattles, which rebuilds m_BattleIDs. Entries are addressed by their
 * index in that list, and m_AtBattle holds the chosen one. Events about level, tasks and passed
 * battles rebuild the list without touching the choice.
 */
#include "features/dungeons/DungeonChildWnd_Battle.h"

#include "engine/Shown.h"
#include "engine/Tween.h"
#include "engine/ui/Layout.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/dungeons/BattleInfoWnd.h"
#include "features/dungeons/ChapterEvent.h"
#include "features/dungeons/DungeonWnd_Map.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/guide/FunctionController.h"
#include "features/inventory/BagController.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "protocol/CreateRole.h"
#include "rules/AddTo.h"
#include "rules/KnownItem.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "ui/Window.h"
#include "ui/lists/ShortList.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<DungeonChildWnd_Battle, WindowBase>();
constexpr int kNotReleased = 31030, kNeedsLevel = 714;  // ids of texts
constexpr int kFirst = 1;                               // id of the first chapter

}  // namespace

// The cast is unchecked, so a parent of this page has to be a DungeonWnd_Map. Callers test for
// null where the page may stand alone.
DungeonWnd_Map* DungeonChildWnd_Battle::Map() const { return static_cast<DungeonWnd_Map*>(ParentWindow()); }

// Sets the battle to show first: the given one, else the main task's; if no chapter has that battle, the first one.
void DungeonChildWnd_Battle::InitData(int battleId) {
    // These defaults come first because the method returns early when no battle or chapter is
    // found; the page then begins with the first battle of the first chapter in normal mode.
    m_ChapterID = kFirst;
    m_BattleIndex = 0;
    m_CurrentModeIndex = Info::Player;
    const int id = battleId ? battleId : Game::Get<TaskController>().Task_BattleId();
    // The result may be an earlier battle than the one asked for, so chapter, mode and place are
    // all taken from it and not from id.
    const auto* battle = Game::Get<ChapterController>().NextOnWayTo(id);
    if (!battle && battleId) Logger::LogErrorFormat("BattleBase is null ID:{0}", id);
    // A player below the level of the main task's battle begins with a battle before it.
    while (!battleId && battle && battle->levelLimit > Game::Get<CharacterDataController>().HighestLevel())
        battle =
            battle->prefixId.ID.empty() ? nullptr : BattleBaseManager::instance().Find(battle->prefixId.ID.front());
    const auto* chapter = battle ? ChapterBaseManager::instance().Find(battle->chapterId) : nullptr;
    if (!chapter) return;
    m_ChapterID = chapter->id;
    // A battleMode outside 0 to 2 is pulled to the nearest mode: 5 would give Nightmare.
    m_CurrentModeIndex = static_cast<Info>(std::clamp(battle->battleMode, 0, 2));
    const auto& battles = ChapterController::Battles(*chapter, m_CurrentModeIndex);
    const auto place = std::ranges::find(battles, battle->id);
    // A battle that is not in the mode's list but is not ordinary either counts as the mystery
    // realm. Its place is then the length of the list, which is where RefreshBattles appends the
    // realm: after 8 battles with indexes 0 to 7 the realm has index 8. An ordinary battle that is
    // not found leaves the index at 0.
    if (place != battles.end() || battle->levelType != BattleBase::Ordinary)
        m_BattleIndex = static_cast<int>(place - battles.begin());
}

void DungeonChildWnd_Battle::AfterInit() {
    m_Embattles.clear();
    mBattleData = Find("BattleData");
    mGrid = UIGridTool(Find("Grid", mBattleData), nullptr);
    mLoadBg = Find("LoadBg");
    for (const auto& item : Find("UnitView")->Children()) m_Embattles.push_back(std::make_unique<Embattle>(item.get()));
    // The place of a tab among its siblings is cast to Info, so the tabs must stand in the order
    // normal, hard, nightmare.
    const auto& modes = Find("ModeTab")->Children();
    for (size_t mode = 0; mode < modes.size(); ++mode)
        RegisterEventClick(modes[mode].get(), [this, mode] { OnModeTab(static_cast<Info>(mode)); });
    RegisterEventClick("Click", EditFormation);
    RegisterEventClick("Button_Discovery", [] {
        constexpr int kEnterSearchMap = 1;
        Features::TriggerEvent(kEnterSearchMap, nullptr);
    });
}

void DungeonChildWnd_Battle::AfterShow() {
    // Both the members of the line-up and their levels change what the line-up shows, so either
    // event redraws it.
    Listen<ChapterEvent::FollowTeamChangeEvent>(&DungeonChildWnd_Battle::RefreshFollowTeamn);
    Listen<RetinueEvent::RetinueLvUpdateEvent>(&DungeonChildWnd_Battle::RefreshFollowTeamn);
    // A new level may unlock battles.
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&DungeonChildWnd_Battle::RefreshBattles);
    Listen<ChapterEvent::CheckPointInfoEvent>(&DungeonChildWnd_Battle::RefreshBattles);
    Listen<TaskEvent::TaskUpdateEvent>(&DungeonChildWnd_Battle::RefreshBattles);  // a sweep may fulfil a task
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&DungeonChildWnd_Battle::OnModify);
    Listen<OwnedEvent>(&DungeonChildWnd_Battle::RefreshMiJingBi);
    Listen<ChapterEvent::SelectChapterEvent>(&DungeonChildWnd_Battle::OnSelectChapter);
    // Read before Deselect, which sets m_AtBattle to -1. The exchange uses up the index from
    // InitData, so it takes effect for one showing only.
    const int chosen = std::exchange(m_BattleIndex, std::nullopt).value_or(m_AtBattle);
    Deselect();
    // If the page was closed while OnModeTab was darkening it, the cover was never faded back;
    // this clears it.
    engine::SetOpacity(mLoadBg, 0);
    // Nothing is selected at this moment, so OnModeTab1 draws the mode and the chapter but opens
    // no battle. That is left to OpenBattle.
    OnModeTab1(m_CurrentModeIndex);
    mTasks.Run(OpenBattle(chosen));
    RefreshFollowTeamn();
    RefreshTili();
    RefreshMiJingBi();
}

// Chooses the battle in the next frame, because opening its window takes a whole frame.
engine::Task<> DungeonChildWnd_Battle::OpenBattle(int index) {
    co_await engine::NextFrame();
    // If a battle was already selected during the frame of waiting, that choice stands. An index
    // of -1 falls through to OnSelectBattle, which ignores it.
    if (m_AtBattle < 0) OnSelectBattle(index);
}

void DungeonChildWnd_Battle::BeforeClose() {
    // Drops an OpenBattle that is still waiting, which would otherwise open a battle window for a
    // closed page.
    mTasks.Clear();
    Deselect();
    // RefreshChapter may have hung the list under an entry of the map. It is taken back here so
    // that it belongs to this page again, whatever happens to the map's entries.
    mBattleData->SetParent(gameObject(), false);
    for (const auto& place : m_Embattles) place->Dispose();
}

// ---- The battles of the chapter

void DungeonChildWnd_Battle::RefreshChapter() {
    const auto* chapter = ChapterBaseManager::instance().Find(m_ChapterID);
    // Without the map the list stays under the parent it has now, and only a missing chapter hides
    // it.
    engine::Node* item = Map() ? Map()->ChapterNode(m_ChapterID) : mBattleData->Parent();
    SetActive(mBattleData, chapter && item);
    if (!chapter || !item) return Logger::LogErrorFormat("ChapterBase is null ID:{0}", m_ChapterID);
    if (Map()) {
        mBattleData->SetParent(Find("Info", item), false);
        Map()->ScrollTo(m_ChapterID);
    }
    RefreshBattles();
    Reveal(mGrid.Get(0));
    // The first battle stands for the whole chapter: if its IfOpen is 1, or the list is empty, the
    // list is hidden again and the player is told that the chapter is not released.
    const BattleID* first = m_BattleIDs.empty() ? nullptr : &m_BattleIDs.front();
    if (first && (!first->battle || first->battle->IfOpen != 1)) return;
    SetActive(mBattleData, false);
    TipsWnd::ShowText(kNotReleased);
}

void DungeonChildWnd_Battle::RefreshBattles() {
    SetActive("Button_Discovery", Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Discovery, 0));
    const auto* chapter = ChapterBaseManager::instance().Find(m_ChapterID);
    if (!chapter) return;
    const auto& chapters = Game::Get<ChapterController>();
    m_BattleIDs.clear();
    // Stores the unlocked state along with the battle, so it is only as fresh as the last call;
    // this is why the events in AfterShow lead back here.
    const auto add = [&](int id, bool isSecret) {
        m_BattleIDs.push_back({BattleBaseManager::instance().Find(id), isSecret, chapters.BattleStatus(id)});
    };
    for (const int id : ChapterController::Battles(*chapter, m_CurrentModeIndex)) add(id, false);
    // The realm must be added last and in every mode, because InitData counts on its index being
    // the number of battles before it.
    if (!chapter->LevelID.ID.empty()) add(chapter->LevelID.ID.front(), true);
    mGrid.Fill(m_BattleIDs,
               [this](engine::Node* entry, const BattleID& battle, int index) { ShowBattle(entry, battle, index); });
    // More than two lines stand closer together: the top of the third one shows that there is more.
    constexpr size_t kInTwoLines = 8;
    auto* grid = Find<engine::GridLayout>("Grid", mBattleData);
    // The realm counts too: 8 entries keep a spacing of 8, while 8 battles and a realm make 9 and
    // get a spacing of 1.
    grid->spacing.y = m_BattleIDs.size() > kInTwoLines ? 1 : 8;
    grid->MarkDirty();
    ScrollIfTooLong(grid->node());
}

void DungeonChildWnd_Battle::ShowBattle(engine::Node* item, const BattleID& entry, int index) {
    // The name counts from 0 but the label below from 1: the entry with index 0 is named Mission0
    // and shows 1.
    item->SetName(entry.IsSecretArea ? "Mystery" : engine::Format("Mission{0}", index));
    SetActive("1", !entry.IsSecretArea, item);
    SetActive("2", entry.IsSecretArea, item);
    engine::Node* face = Find(entry.IsSecretArea ? "2" : "1", item);
    SetActive("MissionLock", !entry.Open, face);
    SetActive(entry.IsSecretArea ? "MysteryIcon" : "MissionNum", entry.Open, face);
    if (!entry.IsSecretArea) SetText("MissionNum", index + 1, face);
    SetActive("Special", entry.battle && Game::Get<TaskController>().CheckBattleTask(entry.battle->id), item);
    SetActive("Passed", entry.battle && Game::Get<ChapterController>().BattleStatus2(*entry.battle), item);
    // The list is also refilled while a battle is chosen, so each entry gets its mark anew.
    Mark(index, index == m_AtBattle);
    // Captures the index and not the entry, because RefreshBattles clears m_BattleIDs and a
    // reference into it would dangle.
    RegisterEventClick(item, [this, index] { OnSelectBattle(index); });
}

void DungeonChildWnd_Battle::OnSelectBattle(int index) {
    // Besides a tap on the chosen entry this turns away -1, which AfterShow passes on when there
    // is nothing to choose, and an index beyond a shorter list.
    if (index == m_AtBattle || index < 0 || index >= std::ssize(m_BattleIDs)) return;
    const BattleID& entry = m_BattleIDs[static_cast<size_t>(index)];
    if (!entry.battle) return;
    if (entry.battle->IfOpen == 1) return TipsWnd::ShowText(kNotReleased);
    if (!entry.Open) return ChapterController::TellWhyLocked(*entry.battle, kNeedsLevel);
    // Comes after all the checks, so a tap on a locked or unreleased battle leaves the present
    // choice and its window alone.
    Deselect();
    m_AtBattle = index;
    Mark(index, true);
    Reveal(mGrid.Get(index));
    if (entry.IsSecretArea)
        OpenWindow("MysteryWnd", entry.battle->id, 0, std::function<void()>([this] { CloseMysteryWnd(); }));
    else
        Game::WindowsMgr().ShowWindow<BattleInfoWnd>(entry.battle->id);
}

// The mark is removed while m_AtBattle still names the entry. The info window is closed even if
// nothing was chosen.
void DungeonChildWnd_Battle::Deselect() {
    if (m_AtBattle >= 0) Mark(m_AtBattle, false);
    m_AtBattle = -1;
    Game::WindowsMgr().CloseWindow<BattleInfoWnd>();
}

void DungeonChildWnd_Battle::Mark(int index, bool selected) {
    engine::Node* item = mGrid.Get(index);
    // Sets the mark on both faces, so the caller need not know whether the entry is a battle or
    // the realm; ShowBattle keeps just one of them visible.
    for (const char* face : {"1", "2"}) SetActive("Select", selected, Find(face, item));
}

void DungeonChildWnd_Battle::OnSelectChapter(const ChapterEvent::SelectChapterEvent& event) {
    // The list is hidden when a chapter turned out not to be released. Choosing that chapter again
    // then goes the full way and repeats the message.
    if (event.ChapterID == m_ChapterID && mBattleData->ActiveSelf()) return Map()->ScrollTo(m_ChapterID);
    Deselect();
    m_ChapterID = event.ChapterID;
    RefreshChapter();
}

// ---- The mode: normal, hard or nightmare

void DungeonChildWnd_Battle::OnModeTab(Info mode) {
    constexpr float kHalf = 0.5f;
    if (mode == m_CurrentModeIndex) return;
    // The lists are exchanged behind the darkened cover, and m_CurrentModeIndex changes only then.
    // The page may close during the half second, hence the test for visibility in the callback.
    engine::FadeTo(mLoadBg, 0.8f, kHalf).SetRealTime().OnComplete([this, mode] {
        if (!IsVisible()) return;
        OnModeTab1(mode);
        engine::FadeTo(mLoadBg, 0, kHalf).SetRealTime();
    });
}

// Shows this mode's battles. The chosen place in the list stays chosen if its battle in this mode is unlocked.
void DungeonChildWnd_Battle::OnModeTab1(Info mode) {
    m_CurrentModeIndex = mode;
    const auto& modes = Find("ModeTab")->Children();
    for (size_t tab = 0; tab < modes.size(); ++tab)
        SetActive("Image_Page_Active", static_cast<Info>(tab) == mode, modes[tab].get());
    // The map refills its chapters here, so this comes before RefreshChapter looks up the
    // chapter's entry and hangs the list there.
    if (Map()) Map()->SwitchingMode(mode);
    const int chosen = m_AtBattle;
    Deselect();
    RefreshChapter();
    const BattleID* entry = chosen >= 0 && chosen < std::ssize(m_BattleIDs) ? &m_BattleIDs[chosen] : nullptr;
    // Tests the same conditions as OnSelectBattle beforehand, so that a change of mode never
    // brings up a message about a locked battle. With the third battle chosen, the third one of
    // the new mode is opened if it can be. The realm is left out and stays deselected.
    if (entry && !entry->IsSecretArea && entry->Open && entry->battle->IfOpen != 1) OnSelectBattle(chosen);
}

// ---- The line-up, stamina and coins

void DungeonChildWnd_Battle::RefreshFollowTeamn() {
    const auto& formation = Game::Get<RetinueController>().Formation();
    int fightVal = 0;
    for (size_t place = 0; place < m_Embattles.size(); ++place) {
        // Places beyond the end of the formation are emptied with kNobody. FightVal is read only
        // after the place has its new data.
        m_Embattles[place]->RefreshByData(place < formation.size() ? formation[place] : RetinueController::kNobody);
        AddTo(fightVal, m_Embattles[place]->FightVal);
    }
    SetText("Text", fightVal, Find("Fighting"));
}

void DungeonChildWnd_Battle::OnModify(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    using enum Msg::EMdfCharDataFlag;
    // One event can carry several flags, so the two tests are independent of each other.
    if (event.Has(Vp)) RefreshTili();
    if (event.Has(Level) || event.Has(FightVal)) RefreshFollowTeamn();
}

void DungeonChildWnd_Battle::RefreshTili() {
    const auto& player = Game::Get<CharacterDataController>();
    const auto character = player.CharacterData();
    if (!character) return;
    SetText("NumText", engine::Format("{0}/{1}", character->VP, player.MostStamina()), Find("Tili"));
    auto* time = Find<engine::Text>("TimeText");
    // The time until the next point matters only below the maximum; at or above it the text is
    // hidden.
    SetActive(time, character->VP < player.MostStamina());
    CountDownTo(time, character->NextVpUpdateTime, {}, [](int64_t left) {
        constexpr int kTimeLeft = 497;  // id of a text
        // Minutes are not split into hours: 125 seconds give 02 and 05, 3725 seconds give 62 and
        // 05.
        return CommonHelper::Format(kTimeLeft, engine::Format("{0:00}", left / 60),
                                    engine::Format("{0:00}", left % 60));
    });
}

void DungeonChildWnd_Battle::RefreshMiJingBi() {
    SetText("NumText", Game::Get<BagController>().GetArticleNum(KnownItem::MysteryCoin), Find("MiJingBi"));
}

}  // namespace VurHotfixRunTime
