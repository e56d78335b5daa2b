// Modules 5 and 18: mystery realms.
#include "practice/run/Realm.h"

#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/Neighbours.h"
#include "practice/Persons.h"
#include "practice/Tasks.h"
#include "practice/run/Answers.h"
#include "practice/run/Loot.h"
#include "protocol/ChapterCommands.h"
#include "protocol/PVECommands.h"
#include "tables/catalogue/Chapters.h"

namespace practice {

namespace {

// Returns the floors of a realm, which is named by the number of its first floor.
const std::vector<int32_t>& FloorsOf(int realm) { return Need(BattleBaseManager::instance().Find(realm)).LevelID.id; }

// Returns a reference into the player's state, so what Reward and the reset write through it
// changes the stored record.
Msg::CheckPointMijing& RecordOf(Player& player, int realm) {
    return Need(Find(player.State<Msg::L2C_CheckPointInfo>().MijingData, &Msg::CheckPointMijing::Checkpoint, realm));
}

// Begins the realms' records. Neighbours have climbed as far as their level lets them.
const InitialState<Msg::L2C_CheckPointInfo> sChapters([](Player& player, Msg::L2C_CheckPointInfo& info) {
    constexpr int kLevelsAFloor = 3;
    constexpr int64_t kSecondsAFloor = 95;
    for (const ChapterBase& chapter : ChapterBaseManager::instance().Rows()) {
        if (chapter.LevelID.ID.empty()) continue;
        auto& record = Add(info.MijingData);
        // The first floor's number names the realm, and RecordOf searches by it.
        record.Checkpoint = chapter.LevelID.ID.front();
        record.CurLevel = 1;
        const auto* realm = BattleBaseManager::instance().Find(record.Checkpoint);
        if (!realm || !player.IsNeighbour()) continue;
        const int above = static_cast<int>(player.Character().Level) - realm->levelLimit;
        // At level 50 in a realm with a limit of 20, a neighbour has climbed 30 / 3 = 10 floors,
        // or all of them if the realm has fewer. Below the limit the clamp gives 0, which keeps
        // him out of the ranking.
        record.BestLevel = std::clamp(above / kLevelsAFloor, 0, static_cast<int>(realm->LevelID.id.size()));
        // Ten floors take 950 seconds, plus 0 to 59 from the id, so that neighbours with equal
        // floors differ in time.
        record.Time = record.BestLevel * kSecondsAFloor + player.id % 60;
    }
});

// Says whether this floor is the last of a phase, after which the party goes home.
bool IsLastOfPhase(const Run& run) {
    const auto* chapter = ChapterBaseManager::instance().Find(run.battle.chapterId);
    // Floors count from 1 but the phases' indices from 0: after floor 5 the search is for an
    // EndIndex of 4. Without a chapter, every floor counts as the last.
    const int stage = run.task->MijingCurLevel - 1;
    return !chapter || std::ranges::count(chapter->divide.Index, stage, &ChapterBase::IdIndex::EndIndex) > 0;
}

void Reward(Player& player, Run& run) {
    const int floor = run.task->MijingCurLevel;
    Msg::CheckPointMijing& record = RecordOf(player, run.realm);
    // The next floor opens only for a player whose record stands at this very floor. One who helps
    // on a floor that is not his next keeps his own place.
    if (record.CurLevel == floor) record.CurLevel = floor + 1;
    // Adds up the seconds spent on each floor, from the first one on.
    auto& climb = player.State<Msg::CheckPointMijing>(run.realm);
    if (floor == 1) climb.Time = 0;
    climb.Time += (Now() - run.floorBegan) / 1000;
    // Pairs compare the floor first and the time second, and the minus makes more floors smaller.
    // Floor 7 in 300 seconds beats floor 6 in 250, and floor 7 in 280 beats floor 7 in 300.
    if (std::pair(-floor, climb.Time) < std::pair(-record.BestLevel, record.Time)) {
        record.BestLevel = floor;
        record.Time = climb.Time;
    }
    run.Earn(player, RewardOf(player, run.battle.reward));
    NoteWon(player, run.battle.id);
    Progress(player, Deed::Explore);
    Happen(Moment::Succeeds, player);
}

}  // namespace

const BattleBase* FloorOf(Player& player, const BattleBase* battle) {
    if (!battle || battle->levelType != BattleBase::Realm || battle->LevelID.id.empty()) return battle;
    const auto& floors = battle->LevelID.id;
    // CurLevel counts from 1. In a realm of 10 floors, 10 still gives the last floor, and 11,
    // which Reward sets after clearing it, gives null.
    const int next = RecordOf(player, battle->id).CurLevel;
    return next <= std::ssize(floors) ? BattleBaseManager::instance().Find(floors[static_cast<size_t>(next - 1)])
                                      : nullptr;
}

// Leaves run.realm unset for a battle that is not of a realm or that its chapter does not list;
// ClimbRealm then returns false at once. For the third floor in the chapter's list, MijingCurLevel
// becomes 3.
void EnterRealm(Run& run) {
    const auto* chapter = ChapterBaseManager::instance().Find(run.battle.chapterId);
    if (!run.battle.IsOfRealm() || !chapter) return;
    const auto& floors = chapter->LevelID.ID;
    const auto floor = std::ranges::find(floors, run.battle.id);
    if (floor == floors.end()) return;
    run.realm = floors.front();
    run.floorBegan = Now();
    run.task->MijingCurLevel = static_cast<int>(floor - floors.begin()) + 1;
}

bool ClimbRealm(Run& run) {
    if (!run.realm) return false;
    // Rewards come first, because they read the battle, the task and the starting time of the
    // cleared floor, which are all replaced below.
    for (Player* player : run.Players()) Reward(*player, run);
    ++run.cleared;
    const auto& floors = FloorsOf(run.realm);
    const int cleared = run.task->MijingCurLevel;
    // Stops before the task is replaced, so MijingCurLevel still names the cleared floor when
    // SettleRealm reports it.
    if (IsLastOfPhase(run) || cleared >= std::ssize(floors)) return false;
    run.floorBegan = Now();
    run.task = std::make_shared<Msg::TaskInfo>();
    run.task->MijingCurLevel = cleared + 1;
    // The cleared floor counts from 1 and the list from 0, so the same number already points to
    // the next floor: after floor 3, index 3 is the fourth. The check above keeps it within the
    // list.
    run.NextFloor(Need(BattleBaseManager::instance().Find(floors[static_cast<size_t>(cleared)])));
    TellFloor(run);
    return true;
}

void SettleRealm(Player& player, Run& run) {
    run.Of(player).isSettled = true;
    // Comes before the notice, whose Items are the list that this call returns.
    const Received listed = TellSpecialLoot(player, run.Of(player).earned);
    player.Send<L2C_NotifyMijingSettleInfoCommand>([&](auto& notice) {
        notice.PlayerId = player.id;
        notice.CurrentLevel = run.task->MijingCurLevel;
        notice.HistoryBestLevel = std::max(RecordOf(player, run.realm).BestLevel, run.task->MijingCurLevel);
        notice.TotalLevels = static_cast<int>(FloorsOf(run.realm).size());
        notice.Items = listed;
        notice.PlayerCurrentExp = static_cast<int>(player.Character().Exp);
        notice.Info = run.TeamResults(player);
    });
}

namespace {

// ---- The realm's window

const On<C2L_ReqCheckPointMijingRankCommand, L2C_RspCheckPointMijingRankCommand> sRank([](Player& player,
                                                                                          const auto& request,
                                                                                          auto& reply) {
    auto players = Neighbours(player.server);
    for (Player* other : player.server.AllPlayers(player.Game())) players.push_back(other);
    for (Player* one : players) {
        const Msg::CheckPointMijing& record = RecordOf(*one, request.Checkpoint);
        // Leaves out everybody who has not cleared a floor.
        if (record.BestLevel < 1) continue;
        const auto entry = reply.Data.emplace_back(PersonAs<Msg::MijingRankData>(*one));
        entry->BestLevel = record.BestLevel;
        entry->BestTime = record.Time;
    }
    // Sorts by floors, highest first, then by time, shortest first. The sort is stable, so full
    // ties keep the order of collection, with neighbours ahead of players. The ranks are numbered
    // afterwards, from 1, and equal results still get different ranks.
    std::ranges::stable_sort(reply.Data, {},
                             [](const auto& entry) { return std::pair(-entry->BestLevel, entry->BestTime); });
    for (size_t place = 0; place < reply.Data.size(); ++place) reply.Data[place]->RankNum = static_cast<int>(place) + 1;
});

const On<C2L_ReqResetMijingCommand, L2C_RspResetMijingCommand> sReset([](Player& player, const auto& request,
                                                                         auto& reply) {
    Msg::CheckPointMijing& record = RecordOf(player, request.Checkpoint);
    // No reset during a run: Reward moves CurLevel on only while it equals the floor being
    // climbed, and a reset in between would break that match.
    if (RunOf(player)) Refuse();
    // Only the next floor goes back to the first. The best floor and time stay, and the time of
    // the current climb restarts when floor 1 is cleared.
    record.CurLevel = 1;
    reply.Checkpoint = record.Checkpoint;
    reply.CurLevel = record.CurLevel;
    reply.BestLevel = record.BestLevel;
    reply.Time = record.Time;
});

}  // namespace

}  // namespace practice
