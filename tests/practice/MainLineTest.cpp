// Plays the main line as a beginner does, by the practice server's own rules: task by task, with the equipment found on
// the way, while the party fights by itself.
#include <ranges>

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Companions.h"
#include "practice/Lists.h"
#include "practice/Orders.h"
#include "practice/Pieces.h"
#include "practice/PracticeClient.h"
#include "practice/Tasks.h"
#include "practice/run/Answers.h"
#include "practice/run/Loot.h"
#include "practice/run/Party.h"
#include "practice/run/Wonders.h"
#include "protocol/Retinue.h"
#include "protocol/TaskCommands.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Scenes.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

constexpr int kMain = 1;  // a value of TaskBase::tag

// Puts on everything in the bag that is better than what the player wears.
void Dress(Player& player) {
    Bag box(player, Msg::BagTag::Box), worn(player, Msg::BagTag::Equipbar);
    const int level = static_cast<int>(player.Character().Level), role = static_cast<int>(player.Character().UnitId);
    for (const auto& slot : std::vector(box.Cells())) {
        const Fit fit = FitOf(*slot->Item);
        const auto& classes = Need(ItemBaseManager::instance().Find(slot->Item->ItemId)).jobLimit.data;
        if (!fit.part || fit.level > level || !(std::ranges::count(classes, 0) || std::ranges::count(classes, role)))
            continue;
        const auto same =
            std::ranges::find(worn.Cells(), fit.part, [](const auto& one) { return FitOf(*one->Item).part; });
        Bag::Slot piece = same == worn.Cells().end() ? nullptr : *same;
        if (piece && Worth(*piece->Item) >= Worth(*slot->Item)) continue;
        if (piece) worn.Remove(piece->Index, 1);
        PutOn(player, slot->Index, level, false, false, piece);
        worn.Add(piece->Item, 1);
    }
    RefreshAttributes(player);
}

// Gives the player's followers the pieces in the bag that are better than their own.
void DressOthers(Player& player) {
    constexpr int kWeapon = 1;
    for (const auto& follower : player.State<Msg::L2C_RetinueListInfo>().RetinueList)
        for (const auto& slot : std::vector(Bag(player, Msg::BagTag::Box).Cells())) {
            const Fit fit = FitOf(*slot->Item);
            const int level = static_cast<int>(follower->Level);
            auto worn = Find(follower->Slot, &Msg::Slot::Index, fit.part);
            if (fit.part <= kWeapon || fit.level > level || (worn && Worth(*worn->Item) >= Worth(*slot->Item)))
                continue;
            PutOn(player, slot->Index, level, true, false, worn);
            Remove(follower->Slot, &Msg::Slot::Index, fit.part);
            follower->Slot.push_back(worn);
            FollowerWears(player, *follower, worn);
        }
}

void Clear(Player& player, Run& run, const std::vector<std::shared_ptr<Msg::MapObjectData>>& things) {
    constexpr int kOpen = 0, kFight = 4;  // values of SceneObjectBase::ClearType
    for (const auto& thing : things) {
        const auto* row = SceneObjectBaseManager::instance().Find(static_cast<int>(thing->SceneObjectID));
        if (thing->IsDestroy || run.task->IsFinish || run.team.empty()) continue;
        if (row->ClearType == kFight) StartFight(run, *thing);
        while (run.fight) run.PlayRound(player);
        if (row->ClearType == kOpen) TellCleared(player, run, *thing, CarryOutChoice(player, run, *thing, {}));
    }
}

// Clears room after room, until the aim is met or everybody has fallen.
void Explore(Player& player, Run& run, int room, std::set<int>& seen) {
    const auto isOver = [&] { return run.task->IsFinish || run.team.empty(); };
    seen.insert(room);
    Clear(player, run, run.Room(room)->Obstacles);
    const auto here = run.Room(room);
    for (const auto& [way, next] : here->Direction2RoomID) {
        if (isOver() || seen.contains(next)) continue;
        const int road = here->Direction2RoadID[way];
        run.EnterRoad(road);
        Clear(player, run, run.Road(road)->Obstacles);
        if (isOver()) return;
        run.EnterRoom(next);
        run.Count(Run::Search);
        Explore(player, run, next, seen);
        if (isOver()) return;
        run.EnterRoad(road);
        run.EnterRoom(room);
    }
}

bool Win(Player& player, const BattleBase& battle) {
    for (const auto& cost : battle.cost.cost) Give(player, {{cost.Id, cost.Num}});
    SetOut(player, battle, Team(player));
    const auto run = RunOf(player);
    std::set<int> seen;
    Explore(player, *run, run->room, seen);
    SettleRun(player, *run);
    Unload(player);
    LeaveOthers(player, *run);
    return run->task->IsFinish;
}

// Returns the task's own battle as the last, after all battles that lead to it.
std::vector<const BattleBase*> BattlesOf(const TaskBase& task) {
    std::vector<const BattleBase*> way{&Need(BattleBaseManager::instance().Find(task.target))};
    for (int before = 0; std::cmp_less(way.size(), task.num); way.push_back(BattleBaseManager::instance().Find(before)))
        before = way.back()->prefixId.ID.front();
    std::ranges::reverse(way);
    return way;
}

class MainLine : public testing::Test {
protected:
    static void SetUpTestSuite() {
        GameSetup::instance().IsPublish = false;
        TableLoader::LoadAll();
    }
    int64_t NewPlayer(int role) {
        const std::string name = "新" + std::to_string(role);
        const int64_t id = server.store.AddCharacter(1, "1", name);
        server.Do([&] { BeginCharacter(server.PlayerOf(id), role, name); });
        return id;
    }

    const TestFolder folder;
    Server server{{.port = 0, .data = folder / "practice.db"}};
};

TEST_F(MainLine, IsWonAtItsLevelByWhomeverItLeads) {
    constexpr int kRounds = 3, kClasses = 9, kMostLost = 4;  // 3 times 9 players do each task, and 4 may fail
    std::map<int, int> lost;
    for (int round = 0; round < kRounds; ++round)
        for (int role = 1010; role <= 1000 + 10 * kClasses; role += 10) {
            Seed(static_cast<unsigned>(role + round));
            const int64_t id = NewPlayer(role);
            server.Do([&] {
                Player& player = server.PlayerOf(id);
                for (const TaskBase& task : TaskBaseManager::instance().Rows()) {
                    if (task.tag != kMain || !task.target) continue;
                    Order::All().at("level")(player, std::to_string(task.lv.Min));
                    for (const BattleBase* battle : BattlesOf(task)) {
                        Dress(player);
                        DressOthers(player);
                        lost[task.id] += !Win(player, *battle);
                    }
                    const auto& current = player.State<Msg::L2C_TaskList>().MainTask.front();
                    if (current->TaskId == task.id) {  // true up to the first task without a battle, which is skipped
                        EXPECT_TRUE(current->State == 1 || lost[task.id]) << task.name;
                        current->TaskId = task.nextId;
                        current->State = current->CurP = 0;
                    }
                    AddCompanionsExperience(player, ExperienceIn(GiveReward(player, task.rewardBaseId)));
                }
            });
            server.Do([&] { server.Remove(id); });
        }
    for (const auto& [task, times] : lost) EXPECT_LE(times, kMostLost) << "task " << task;
}

}  // namespace

}  // namespace practice
