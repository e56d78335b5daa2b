// Module 5: who leads a party, and who leaves it.
#include "practice/run/Answers.h"

#include "practice/Character.h"
#include "practice/Clock.h"
#include "practice/Lists.h"
#include "practice/Server.h"
#include "practice/run/Rolls.h"
#include "practice/run/Votes.h"
#include "protocol/PVECommands.h"
#include "protocol/Units.h"

namespace practice {

namespace {

using Update = Msg::L2C_NoticeUpdateMembers::Types::UpdateType;

Player* LeaderOf(const Run& run) {
    for (const auto& unit : run.team)
        if (unit->LeaderFlag) return run.server.Find(unit->Uuid);
    return nullptr;
}

// Makes a unit the leader. Does nothing if the unit has left the party, or fallen.
void SetLeader(Run& run, int64_t id) {
    if (!Find(run.team, &Msg::BattleUnitData::Uuid, id)) return;
    for (const auto& unit : run.everybody) unit->LeaderFlag = false;  // also for units that have left or fallen
    for (const auto& unit : run.team) unit->LeaderFlag = unit->Uuid == id;
    run.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Update::LeaderChange;
        notice.LeaderId = id;
    });
}

constexpr auto kNotYours = static_cast<int32_t>(Msg::ErrorCode::ApplyLeaderErr);

// Asks the leader for the lead; he answers the player who asked last. An absent leader loses it at once.
const On<C2L_ApplyLeaderCommand, L2C_ApplyLeaderCommand> sApply([](Player& player, const auto&, auto& reply) {
    constexpr int64_t kRest = kMinute;
    Run& run = Need(RunOf(player));
    Player& leader = Need(LeaderOf(run));
    if (&leader == &player) Refuse();
    auto& own = Need(Find(run.team, &Msg::BattleUnitData::Uuid, player.id));
    if (!run.IsThere(leader)) return SetLeader(run, player.id);
    if (own.ApplyTime > Now()) Refuse(kNotYours);
    reply.Time = own.ApplyTime = Now() + kRest;
    run.wantsToLead = player.id;
    leader.Send<L2C_NotifyLeaderCommand>([&](auto& notice) {
        notice.ApplyName = player.Character().Name;
        notice.ApplyId = player.id;
    });
});
const On<C2L_ReplyLeaderCommand, L2C_ReplyLeaderCommand> sReply([](Player& player, const Msg::C2L_ReplyLeader& request,
                                                                   auto&) {
    constexpr int kAgreed = 0;
    Run& run = Need(RunOf(player));
    const int64_t other = std::exchange(run.wantsToLead, 0);
    if (LeaderOf(run) != &player || !other) Refuse();
    if (request.Reply == kAgreed) return SetLeader(run, other);
    if (Player* refused = run.server.Find(other))
        refused->Send<L2C_ApplyLeaderCommand>([](auto& answer) { answer.Result = kNotYours; });
});

}  // namespace

void EnsureLeader(Run& run) {
    if (std::ranges::any_of(run.team, &Msg::BattleUnitData::LeaderFlag)) return;
    for (const auto& players : {run.Present(), run.Players()})  // absent players lead only when nobody is present
        for (const auto& unit : run.team)
            if (std::ranges::count(players, unit->Uuid, &Player::id)) return SetLeader(run, unit->Uuid);
}

void LeaveTeam(Player& player, Run& run) {
    if (std::exchange(run.Of(player).hasLeft, true)) return;
    PassRolls(player, run);
    Fight::Side gone;
    std::ranges::copy_if(run.team, std::back_inserter(gone),
                         [&](const Fight::Unit& unit) { return unit->OwnerId == player.id; });
    std::erase_if(run.team, [&](const Fight::Unit& unit) { return unit->OwnerId == player.id; });
    run.Send<L2C_PveNoticeUpdateMembersCommand>([&](auto& notice) {
        notice.UpdateType = Update::MemberRemove;
        notice.Data = gone;
    });
    EnsureLeader(run);
    run.GoOn();
}

void LeaveOthers(Player& player, Run& run) {
    player.server.runs.erase(player.id);
    LeaveTeam(player, run);
}

void BeginWhenReady(Run& run) {
    const auto present = run.Present();
    const auto isReady = [&](const Player* player) { return run.Of(*player).isReady; };
    if (present.empty() || !std::ranges::all_of(present, isReady)) return;
    for (const Player* player : run.Players()) run.Of(*player).isReady = false;
    run.isLoaded = true;
    run.Send<L2C_NoticePveGameStartCommand>();
}

void Run::GoOn() {
    fight ? Battle::GoOn() : BeginWhenReady(*this);
    CountAnswers(*this);
}

}  // namespace practice
