/*
 * Drives the pages on which a player picks a battle and opens a room for it. TeamPage holds the
 * chosen id in mBattleId and the steps for creating a room; TeamChoices adds a flat list of
 * choices, and the three windows at the end differ in the function that builds this list. A click
 * runs through Choose, which stores the id, sets the title and calls the choice's own request. The
 * teams themselves are not drawn here.
 */
#include "features/teams/TeamPage.h"

#include "features/character/CharacterDataController.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamDungeon.h"
#include "protocol/CreateRole.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Towers.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sBoss = Describe<TeamWnd_Boss, WindowBase>();
const auto sAbyss = Describe<TeamWnd_Abyss, WindowBase>();
const auto sInfinite = Describe<TeamWnd_Infinite, WindowBase>();

TeamController& Teams() { return Game::Get<TeamController>(); }

// Returns null after logging if the table lacks the id. Callers handle that differently: the boss
// tab keeps a locked entry, while the other two leave the entry out.
const ::BattleBase* FindBattle(int id) {
    const auto* battle = BattleBaseManager::instance().Find(id);
    if (!battle) Logger::LogErrorFormat("can not find BattleBaseManager ID:{0}", id);
    return battle;
}

}  // namespace

// Subclasses that override this must call it, or these buttons stay dead. Cancel has to exist in
// the template; the other two are optional and are looked up with TryFind.
void TeamPage::AfterInit() {
    RegisterEventClick("Cancel", [this] { ShowAll(); });
    if (engine::Node* refresh = TryFind("Button_Refresh"))
        RegisterEventClick(refresh, [this] { Teams().ReqTeamJudgeList(mBattleId); });
    if (engine::Node* create = TryFind("Button_CreateTeam")) RegisterEventClick(create, [this] { CreateTeam(); });
}

void TeamPage::ShowTitle(const std::string& mission, const std::string& chapter) {
    SetActive("SpecialTeam", !mission.empty());
    SetActive("AllTeam", mission.empty());
    // With mission "A" and chapter "B" this gives "B · A"; without a chapter, just "A".
    SetText("MissionName", chapter.empty() ? mission : chapter + " · " + mission, Find("SpecialTeam"));
}

const ::BattleBase* TeamPage::CheckChosen() const {
    constexpr int kChooseFirst = 538;
    // Having no choice and having an id that the table lacks both end as null, and so in the same
    // tip.
    const auto* battle = mBattleId > 0 ? BattleBaseManager::instance().Find(mBattleId) : nullptr;
    if (!battle) TipsWnd::ShowText(kChooseFirst);
    return battle;
}

bool TeamPage::CanCreate(const ::BattleBase& battle) const {
    constexpr int kTooLittle = 820;
    return CheckPrice(battle, kTooLittle);
}

void TeamPage::CreateTeam() {
    const auto* battle = CheckChosen();
    // No message is needed here, since both checks tell the player themselves. CheckChosen must
    // come first, because CanCreate takes the battle by reference.
    if (battle && CanCreate(*battle)) Teams().ReqTeamJudgeCreate(battle->id);
}

// ---- Tabs with a single list

TeamChoices::Choice TeamChoices::Dungeon(const ::BattleBase& battle, const std::string& title, int level) {
    // The limit is inclusive: with levelLimit 30, level 30 is open and 29 is locked. The closure
    // copies the id and so does not depend on the battle's lifetime.
    return {battle.id, battle.name, title, level >= battle.levelLimit,
            [id = battle.id] { Teams().ReqTeamJudgeList(id); }};
}

void TeamChoices::AfterInit() {
    TeamPage::AfterInit();
    mRows.Use(Find("Content"), Find("Item"), "SelectBg");
    mRows.OnSelect([this](int64_t battleId) { Choose(battleId); });
}

void TeamChoices::AfterShow() {
    // Builds the choices anew at each showing, so that the locks follow the player's present
    // level.
    mChoices = mMakeChoices();
    mRows.Fill(mChoices, &Choice::battleId, [this](engine::Node* row, const Choice& choice) {
        SetText("Name", choice.name, row);
        SetActive("Lock", !choice.isOpen, row);
        constexpr int kLocked = 780;
        if (!choice.isOpen) RegisterEventClick(row, [] { TipsWnd::ShowText(kLocked); });
    });
    // Comes after the rows are filled, and drops any earlier choice. Tabs made with OfAll start
    // with the teams of all battles; the others pass false until Cancel calls ShowAll.
    ShowTeams(mFirst == OfAll);
}

void TeamChoices::ShowTeams(bool isWhole) {
    mBattleId = kNone;
    mRows.Deselect();
    ShowTitle();
    Teams().ReqTeamJudgeList(kNone, isWhole);
}

void TeamChoices::Choose(int64_t battleId) {
    // Rows reports the key it was filled with, the battle's id. An id that is not among the
    // choices changes nothing.
    const auto choice = std::ranges::find(mChoices, battleId, &Choice::battleId);
    if (choice == mChoices.end()) return;
    mBattleId = choice->battleId;
    ShowTitle(choice->title);
    choice->ask();
}

// ---- The battles of each tab

namespace {

int Level() { return Game::Get<CharacterDataController>().Level(); }

}  // namespace

// The constructor merely stores the function; AfterShow runs it. It is kept as a plain function
// pointer, so the lambda cannot capture anything.
TeamWnd_Boss::TeamWnd_Boss()
    : TeamChoices(OfAll, [] {
          constexpr int kFirst = 1;  // type of the first boss; another boss of this type begins a second list
          std::vector<Choice> choices;
          for (const BossBase& boss : BossBaseManager::instance().Rows()) {
              // The test for empty lets the first row in. With types 1, 2, 3, 1, 2 the loop stops
              // at the second 1 and yields three choices.
              if (boss.bosstype == kFirst && !choices.empty()) break;
              const auto* battle = FindBattle(boss.mission);
              // The level tells bosses of the same name apart: one comes back stronger.
              const auto name = battle ? engine::Format("Lv{0}.{1}", battle->monsterLv, boss.name) : boss.name;
              // A boss without a battle stays in the list, locked and without a level in its name.
              // The closure refers to the table's row, which must therefore outlive mChoices; it
              // asks by boss type, not by battle id.
              choices.push_back({boss.mission, name, name, battle && Level() >= battle->levelLimit,
                                 [&boss] { Teams().ReqTeamJudgeBossList(boss.bosstype); }});
          }
          return choices;
      }) {}

TeamWnd_Abyss::TeamWnd_Abyss()
    : TeamChoices(OfDungeons, [] {
          std::vector<Choice> choices;
          // Locks are judged by HighestLevel() here, whereas the boss and treasure tabs use
          // Level().
          for (const AbyssBase& floor : AbyssBaseManager::instance().Rows())
              if (const auto* battle = FindBattle(floor.id))
                  choices.push_back(Dungeon(*battle, floor.name, Game::Get<CharacterDataController>().HighestLevel()));
          return choices;
      }) {}

TeamWnd_Infinite::TeamWnd_Infinite()
    : TeamChoices(OfDungeons, [] {
          std::vector<Choice> choices;
          for (const TreasureTagBase& map : TreasureTagBaseManager::instance().Rows())
              if (const auto* battle = FindBattle(map.battleID))
                  choices.push_back(Dungeon(*battle, map.TagName, Level()));
          return choices;
      }) {}

}  // namespace VurHotfixRunTime
