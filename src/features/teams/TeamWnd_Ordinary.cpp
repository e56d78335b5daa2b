/*
 * Shows the chapters as a folding list, with the missions of the open chapter inside it. A single
 * mission list is moved from chapter to chapter; mOpen is the index of its present host, and mMode
 * decides which battles a chapter offers. Unfold sets the layout, while ShowTeams stores the
 * chosen mission and requests its teams. The choice is independent of the folding, so it outlasts
 * a change of mode.
 */
#include "features/teams/TeamWnd_Ordinary.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/ui/Layout.h"
#include "features/dungeons/ChapterController.h"
#include "features/teams/TeamController.h"
#include "protocol/Chapter.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Chapters.h"
#include "ui/Window.h"
#include "ui/widgets/TextColorHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TeamWnd_Ordinary, WindowBase>();

namespace {

constexpr float kFolded = 62, kMission = 56;  // heights of a folded chapter and of a mission, as in the template

TeamController& Teams() { return Game::Get<TeamController>(); }
ChapterController& Chapters() { return Game::Get<ChapterController>(); }

void Paint(engine::Node* label, Colours colour) {
    if (auto* text = label ? label->Get<engine::Text>() : nullptr) text->color = TextColorHelper::GetColour(colour);
}

// Returns the tier where a mystery realm is entered: the first of the phase that the player has reached.
int EntranceOf(const ChapterBase& chapter) {
    // The chapter must have at least one tier, as front() is used for the fallbacks; Missions
    // checks this before calling.
    const auto& tiers = chapter.LevelID.ID;
    const auto realm = Chapters().GetSecretStatus(tiers.front());
    if (!realm) return tiers.front();
    // CurLevel counts from 1, the range's indexes from 0. A range of 10 to 19 thus matches levels
    // 11 to 20 and leads to tiers[10]. If no range matches, or the index lies beyond the tiers,
    // the first tier is used.
    const auto phase = std::ranges::find_if(chapter.divide.Index, [&](const auto& range) {
        return range.StartIndex < realm->CurLevel && realm->CurLevel <= range.EndIndex + 1;
    });
    const size_t first = phase == chapter.divide.Index.end() ? 0 : static_cast<size_t>(phase->StartIndex);
    return first < tiers.size() ? tiers[first] : tiers.front();
}

}  // namespace

void TeamWnd_Ordinary::AfterInit() {
    TeamPage::AfterInit();
    mChapters = UIGridTool(Find("Content"), Find("TeamChapterSelect"));
    mMissions = UIGridTool(Find("MissionRes"), Find("MissionInfo"));
    RegisterEventClick("Button_Match", [this] {
        // Matching passes the same checks as creating a room, including this class's own
        // CanCreate.
        if (const auto* battle = CheckChosen(); battle && CanCreate(*battle)) Teams().MatchTeam(battle->id);
    });
}

// Shows the chapters. Also called when the mode changes: the chosen mission stays chosen.
void TeamWnd_Ordinary::AfterShow() {
    RefreshChapter();
    ShowTeams(mBattleId);
}

void TeamWnd_Ordinary::BeforeClose() {
    // The reset belongs here and not in AfterShow, which also runs on a change of mode and must
    // keep the mission. Mode 1 is what TeamWnd passes for its first tab.
    mBattleId = kNone;
    mMode = 1;
}

void TeamWnd_Ordinary::RefreshChapter() {
    mOpen = kNone;
    mChapters.Fill(ChapterBaseManager::instance().Rows(),
                   [this](engine::Node* cell, const ChapterBase& chapter, int index) {
                       const auto mode = static_cast<ChapterController::Info>(mMode);
                       const bool isOpen = Chapters().ChapterStatus(chapter.id, mode);
                       SetText("ChapterName", chapter.chapterName, cell);
                       SetActive("Lock", !isOpen, cell);
                       // The click passes the chapter's index, not its id, because Unfold uses it
                       // both for the cells and for the table's rows. The lock is remembered as it
                       // was when the cell was filled.
                       RegisterEventClick(Find("Info", cell), [this, isOpen, index] {
                           constexpr int kLocked = 780;
                           isOpen ? Unfold(index) : TipsWnd::ShowText(kLocked);
                       });
                   });
    Unfold(kNone);
}

std::vector<int> TeamWnd_Ordinary::Missions(const ChapterBase& chapter) const {
    std::vector<int> missions = ChapterController::Battles(chapter, static_cast<ChapterController::Info>(mMode));
    // A chapter with realm tiers gets one more entry at the end, for the tier of entry.
    if (!chapter.LevelID.ID.empty()) missions.push_back(EntranceOf(chapter));
    return missions;
}

void TeamWnd_Ordinary::Unfold(int chapter) {
    // Clicking the open chapter folds it, and clicking another moves the list there. Passing kNone
    // folds everything, whatever was open.
    mOpen = chapter == mOpen ? kNone : chapter;
    const auto& chapters = ChapterBaseManager::instance().Rows();
    const auto missions = mOpen == kNone ? std::vector<int>() : Missions(chapters[static_cast<size_t>(mOpen)]);
    engine::Node* list = Find("MissionRes");
    // Keeps the list's local position: its position in the world is unknown while the window opens.
    list->SetParent(mOpen == kNone ? Find("MissionView") : mChapters.Get(mOpen), false);
    SetActive(list, mOpen != kNone);
    mMissions.Fill(missions, [this](engine::Node* row, int battleId, int) { ShowMission(row, battleId); });
    for (int index = 0; index < mChapters.Count(); ++index) {
        engine::Node* cell = mChapters.Get(index);
        const bool isOpen = index == mOpen;
        SetActive("SelectBg", isOpen, cell);
        Paint(Find("ChapterName", cell), isOpen ? Colours::Team_Chapter : Colours::Team_Initialize);
        auto* element = cell->GetOrAdd<engine::LayoutElement>();
        // Starts from the height the cell has now, so a click during a running animation causes no
        // jump. An open chapter with three missions ends at 62 + 3 * 56 = 230, a folded one at 62.
        const float from = cell->Rect()->Size().y;
        const float to = kFolded + (isOpen ? kMission * static_cast<float>(missions.size()) : 0);
        engine::TweenValue(cell, "height", 0.3f, [element, from, to](float part) {
            element->preferredSize.y = engine::Lerp(from, to, part);
        }).SetRealTime();
    }
}

void TeamWnd_Ordinary::ShowMission(engine::Node* row, int battleId) {
    const auto* battle = BattleBaseManager::instance().Find(battleId);
    // A mission that the battle table lacks has its row hidden.
    if (!battle) return SetActive(row, false);
    const bool isChosen = battleId == mBattleId;
    SetText("MissionName", battle->name, row);
    Paint(Find("MissionName", row), isChosen ? Colours::Team_Mission : Colours::Team_Initialize);
    SetActive("SelectBg", isChosen, row);
    SetActive("Lock", !Chapters().BattleStatus(battleId), row);
    // Locked missions can be chosen too, and their teams are listed; CanCreate refuses them later.
    // ShowTeams must run before the refill, which moves the highlight to the new mBattleId.
    // Calling Unfold with the open chapter instead would fold it.
    RegisterEventClick(row, [this, battleId] {
        ShowTeams(battleId);
        const auto& chapter = ChapterBaseManager::instance().Rows()[static_cast<size_t>(mOpen)];
        mMissions.Fill(Missions(chapter), [this](engine::Node* one, int id, int) { ShowMission(one, id); });
    });
}

void TeamWnd_Ordinary::ShowTeams(int battleId) {
    mBattleId = battleId;
    const auto* battle = BattleBaseManager::instance().Find(battleId);
    // When no battle is found, as for kNone, the title is the one for all teams.
    battle ? ShowTitle(battle->name, battle->chapterName) : ShowTitle();
    Teams().ReqTeamJudgeList(battleId);
}

void TeamWnd_Ordinary::ShowAll() {
    // Folding also empties the mission list, so no row remains highlighted for the choice dropped
    // next.
    Unfold(kNone);
    ShowTeams(kNone);
}

bool TeamWnd_Ordinary::CanCreate(const ::BattleBase& battle) const {
    constexpr int kLocked = 780, kNotOpenYet = 31030;
    // The first obstacle decides the tip: a locked battle reports 780 even if IfOpen is 1 as well.
    // 0 means no objection, and the price is then checked by the base class.
    if (const int why = !Chapters().BattleStatus(battle.id) ? kLocked : battle.IfOpen == 1 ? kNotOpenYet : 0) {
        TipsWnd::ShowText(why);
        return false;
    }
    return TeamPage::CanCreate(battle);
}

}  // namespace VurHotfixRunTime
