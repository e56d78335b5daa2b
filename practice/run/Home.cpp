// Module 5: the end of a run.
#include "practice/run/Answers.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/GuildWar.h"
#include "practice/Moments.h"
#include "practice/Server.h"
#include "practice/Tasks.h"
#include "practice/run/Abyss.h"
#include "practice/run/Loot.h"
#include "practice/run/Map.h"
#include "practice/run/Needs.h"
#include "practice/run/Realm.h"
#include "protocol/ChapterCommands.h"
#include "protocol/PVECommands.h"
#include "protocol/SceneCommands.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

// Adds each battle once and then sends the whole list. The sweeps in Loot.cpp accept only battles
// from this list.
void NoteWon(Player& player, int battle) {
    auto& chapters = player.State<Msg::L2C_CheckPointInfo>();
    if (std::ranges::count(chapters.Checkpoint, battle)) return;
    chapters.Checkpoint.push_back(battle);
    player.SendMessage<L2C_RspCheckPointInfoCommand>(chapters);
}

// Shared by won runs and sweeps, so that both count alike for the tasks.
void CountExploration(Player& player, const BattleBase& battle) {
    constexpr int kNightmare = 2;
    Progress(player, Deed::Explore);
    if (battle.battleMode == kNightmare) Progress(player, Deed::BeatNightmare);
}

// Rewards a player for a finished run, at most once, however often the run is settled.
void Succeed(Player& player, Run& run) {
    // The order of the conditions matters: isSettled is set only when the first two let the run
    // pass, so an unfinished run isn't marked here.
    if (run.realm || !run.task->IsFinish || std::exchange(run.Of(player).isSettled, true)) return;
    auto reward = RewardOf(player, run.battle.reward);
    PayTax(player, run.battle, reward);
    // Added after the tax, which therefore doesn't touch this map. Random includes both ends, so
    // the chance is one half.
    if (AffixOf(run.treasure) == Affix::Return && Random(0, 1)) reward.push_back({KnownItem::TreasureMap, 1});
    run.Earn(player, reward);
    NoteWon(player, run.battle.id);
    CountWinForTasks(player, run.battle.id);
    CountExploration(player, run.battle);
    // Comes last, when the win is already noted. Handlers such as the one for daily challenges
    // look up the player's run, so he must still be in it.
    Happen(Moment::Succeeds, player);
}

void SettleRun(Player& player, Run& run) {
    constexpr int64_t kTimeToGoBack = 30'000;
    if (run.realm) return SettleRealm(player, run);
    // Must come before isSettled is set below, or the reward would never be paid.
    Succeed(player, run);
    Run::Share& share = run.Of(player);
    const bool isWon = run.task->IsFinish;
    share.isSettled = true;
    // A run can be finished and still have an empty team, since Run::Finish removes the dead; then
    // there is nobody to go back in with. Settling again starts the time anew.
    share.closes = isWon && !run.team.empty() ? Now() + kTimeToGoBack : 0;  // 0: the player cannot go back in
    // Works on a copy, so share.earned stays whole and a second settlement lists the same goods.
    const Received listed = TellSpecialLoot(player, share.earned);
    player.Send<L2C_NoticeSettleInfoCommand>([&](auto& notice) {
        using Status = Msg::L2C_NoticeSettleInfo::Types::InterfaceStatus;
        notice.IsFinish = isWon;
        notice.IsAbyss = IsAbyss(run.battle);
        notice.InterfaceStatus = isWon ? Status::IsSuccess : Status::IsFailed;
        notice.ItemData = listed;
        notice.IsTreasure = run.treasure != nullptr;
        notice.TimeStamp = share.closes;
        notice.Info = run.TeamResults(player);
    });
}

namespace {

const OnRun<C2L_SettleInfoCommand> sSettle([](Player& player, Run& run, const auto&) {
    player.Send<L2C_SettleInfoCommand>();
    SettleRun(player, run);
});

// Lets the player go back into the dungeon after the settlement, for more rooms.
const OnRun<C2L_Back2PveCommand> sBack([](Player& player, Run& run, const auto&) {
    run.Of(player).GoBackIn();
    player.Send<L2C_Back2PveCommand>();
});

// A player who has settled could sort his loot himself; for others the best is packed now. This
// must happen before Unload, which empties the carriage.
void Leave(Player& player, Run& run) {
    if (!run.Of(player).isSettled) PackBestLoot(player);
    Unload(player);
    SaveNeeds(player, run);
    LeaveOthers(player, run);
    player.Send<L2C_NoticeTransSceneCommand>([](auto& notice) { notice.Scene = Msg::EGameScene::House; });
}
const OnRun<C2L_ExitInstanceCommand> sExit([](Player& player, Run& run, const auto&) { Leave(player, run); });
// Takes the player out of the team. After the settlement he can still sort his loot, while the others continue.
const OnRun<C2L_LeaveTeamCommand> sLeaveTeam([](Player& player, Run& run, const auto&) {
    player.Send<L2C_LeaveTeamCommand>();
    if (!run.Of(player).isSettled) {
        // Without cleared floors there is nothing to settle, so the player goes straight home.
        if (!run.cleared) return Leave(player, run);
        SettleRun(player, run);  // shows the loot of the realm's floors that were cleared
    }
    // The last player stays in the run until he exits.
    if (run.Players().size() == 1) return;
    SaveNeeds(player, run);
    LeaveTeam(player, run);
});

// ---- Orders for journeys

// Notes this battle as won.
const Order sPassed("passed", NoteWon);

}  // namespace

}  // namespace practice
