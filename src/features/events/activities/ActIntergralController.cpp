/*
 * Keeps the server's latest data on the points activity in mInfo and answers questions about
 * goals, points and chests from it. A full reply replaces mInfo and sets the Activity's times,
 * while an update changes parts of it through Apply. Both then go through FireUpdate. A refresh
 * notice only marks the data as outdated, and GetInfoAgain fetches them on demand.
 */
#include "features/events/activities/ActIntergralController.h"

#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/ActIntergralCommands.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_ActIntergralInfo, &ActIntergralController::ReqActIntergralInfo> sAtLogin{33};
constexpr int kReady = static_cast<int>(EClaim::Ready);

}  // namespace

struct ActIntergralController::Replies {
    static void FireUpdate(ActIntergralController& me) {
        // Comes before the event, so that listeners find the red dot and the activity's state
        // already brought up to date.
        me.mActivity.Refresh();
        Game::EventMgr().Fire(ActIntergralInfoEvent{});
    }
    // Changes only the part that ActType names: goals are matched by EventId, points are
    // overwritten, and chest states are matched by position.
    static void Apply(Msg::L2C_ActIntergralInfo& info, const Msg::L2C_ActIntergralUpdate& update) {
        using enum Msg::ActIntergralType;
        if (update.ActType == EventState)
            for (const auto& goal : update.Event) Records::Put(info.Event, &Msg::ActIntergralEvent::EventId, goal);
        if (update.ActType == ActScore) info.Score = update.Score;
        if (update.ActType != RewardState || !info.ActEvent) return;
        // Copying the info copies just the pointer to ActEvent. Without a copy of its own, the
        // change would also show in the earlier info, which others may still hold.
        info.ActEvent = std::make_shared<Msg::ActEvent>(*info.ActEvent);
        auto& chests = info.ActEvent->Reward;
        // The shorter list sets the limit: with 5 chests and 3 states, the first 3 chests change
        // and the others keep their state.
        for (size_t place = 0; place < std::min(chests.size(), update.RewardState.size()); ++place)
            Records::Replace(chests[place], [&](auto& chest) { chest.RewardState = update.RewardState[place]; });
    }

    static inline const Handlers sAll{
        On<L2C_ActIntergralInfo>{
            [](ActIntergralController& me, const std::shared_ptr<Msg::L2C_ActIntergralInfo>& reply) {
                constexpr int kRenewed = 2;  // the kind of activity whose goals change while it lasts
                // Must be stored before Set, which ends in Refresh and there asks IsReady, and
                // that reads mInfo.
                me.mInfo = reply;
                const auto* event = reply->ActEvent.get();
                // A reply without ActEvent counts as closed. Its times of 0 lie in the past, so no
                // callback is added for them.
                me.mActivity.Set(event && !reply->IsClose, event ? event->StartTime : 0, event ? event->EndTime : 0);
                if (event && event->ActEventType == kRenewed) me.mActivity.RequestAt(reply->NextUpdateTime);
                FireUpdate(me);
            }},
        On<L2C_ActIntergralUpdate>{[](ActIntergralController& me, const Msg::L2C_ActIntergralUpdate& update) {
            Records::Replace(me.mInfo, [&](Msg::L2C_ActIntergralInfo& info) { Apply(info, update); });
            FireUpdate(me);
        }},
        On<L2C_ActIntergralInfoRefresh>{[](ActIntergralController& me, const auto&) {
            // mInfo is still the old data here, so the activity is not refreshed; the event just
            // lets listeners call GetInfoAgain.
            me.CanGetInfoAgain = true;
            Game::EventMgr().Fire(ActIntergralInfoEvent{});
        }},
        On<L2C_ActIntergralGetReward>{
            [](ActIntergralController&, const auto& reply) { RewardItemWnd::ShowRewards(reply.Oitem); }},
        On<L2C_ActIntergralGetEventReward>{
            [](ActIntergralController&, const auto& reply) { RewardItemWnd::ShowRewards(reply.Oitem); }},
    };
};

void ActIntergralController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    mInfo = nullptr;
    CanGetInfoAgain = false;
}

int ActIntergralController::Score() const { return mInfo ? mInfo->Score : 0; }
int ActIntergralController::Kind() const { return mInfo && mInfo->ActEvent ? mInfo->ActEvent->ActEventType : 0; }

std::vector<std::shared_ptr<Msg::ActReward>> ActIntergralController::Chests() const {
    return mInfo && mInfo->ActEvent ? mInfo->ActEvent->Reward : std::vector<std::shared_ptr<Msg::ActReward>>();
}

// Returns a new list in the server's order, which is empty before the first reply or when no goal
// belongs to the group.
ActIntergralController::GoalList ActIntergralController::GetActIntergralEvents(Group group) const {
    GoalList goals;
    if (mInfo)
        for (const auto& goal : mInfo->Event)
            if (goal->EventType == group) goals.push_back(goal);
    return goals;
}

bool ActIntergralController::IsReady(Group group) const {
    return std::ranges::any_of(GetActIntergralEvents(group), [](const auto& goal) { return goal->State == kReady; });
}

bool ActIntergralController::IsReady() const {
    // Chests count by the state the server sent, not by StateOf, so reaching a chest's points does
    // not light the red dot until the server reports the chest as ready.
    return IsReady(Recharge) || IsReady(Common) ||
           std::ranges::any_of(Chests(), [](const auto& chest) { return chest->RewardState == kReady; });
}

// Returns the chest's state: ready once the points suffice, even before the server says so.
EClaim ActIntergralController::StateOf(const Msg::ActReward& chest) const {
    const EClaim state{chest.RewardState};
    // With 120 points, a chest that needs 100 and is still NotYet becomes Ready. Other states pass
    // unchanged, so a chest already claimed cannot turn ready again.
    return state == EClaim::NotYet && Score() >= chest.RewardScore ? EClaim::Ready : state;
}

void ActIntergralController::ReqActIntergralInfo() {
    // Cleared on sending rather than on the reply, so several calls of GetInfoAgain after one
    // notice send a single request.
    CanGetInfoAgain = false;
    SendCommand<C2L_ActIntergralInfo>();
}
void ActIntergralController::GetInfoAgain() {
    if (CanGetInfoAgain) ReqActIntergralInfo();
}
// The direct answer only shows the rewards. The chest's state in mInfo changes with an info or
// update message.
void ActIntergralController::ReqActIntergralGetReward(int chest) {
    SendCommand<C2L_ActIntergralGetReward>([=](auto& request) { request.Index = chest; });
}
void ActIntergralController::ReqActIntergralGetEventReward(int goal) {
    SendCommand<C2L_ActIntergralGetEventReward>([=](auto& request) { request.EventId = goal; });
}

}  // namespace VurHotfixRunTime
