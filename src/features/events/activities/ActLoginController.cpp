/*
 * Keeps the reward state of each login day and tells the activity whether one can be claimed. The
 * full reply replaces all days, and the reply to a claim replaces the one day it carries. Both
 * bring the activity up to date before ActLoginInfoEvent fires.
 */
#include "features/events/activities/ActLoginController.h"

#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/ActLoginCommands.h"
#include "ui/rewards/RewardItemWnd.h"

namespace VurHotfixRunTime {

static const AtLogin<L2C_ActLoginInfoCommand, &ActLoginController::ReqActLoginInfo> sAtLogin{52};

struct ActLoginController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActLoginInfoCommand>{[](ActLoginController& me, const Msg::L2C_ActLoginInfo& reply) {
            // The days must be in place before Set, whose Refresh calls CheckSign to decide on the
            // red dot.
            me.mDays.assign(reply.State.begin(), reply.State.end());
            me.mActivity.Set(reply.IsOpen, reply.Start, reply.End);
            Game::EventMgr().Fire(ActLoginInfoEvent{});
        }},
        On<L2C_ActLoginGetCommand>{[](ActLoginController& me, const Msg::L2C_ActLoginGet& reply) {
            Records::Put(me.mDays, &Msg::ActLoginState::Id, reply.State);
            // Puts the red dot out if the day just claimed was the last one ready.
            me.mActivity.Refresh();
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(ActLoginInfoEvent{});
        }},
    };
};

void ActLoginController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    mDays.clear();
}

EClaim ActLoginController::StateOf(int day) const {
    const auto state = Records::Find(mDays, &Msg::ActLoginState::Id, day);
    // A day the server has not listed counts as NotYet, as does every day before the first reply.
    return state ? EClaim{state->Flag} : EClaim::NotYet;
}

bool ActLoginController::CheckSign() const {
    return std::ranges::any_of(mDays, [](const auto& day) { return EClaim{day->Flag} == EClaim::Ready; });
}

void ActLoginController::ReqActLoginInfo() { SendCommand<C2L_ActLoginInfoCommand>(); }
void ActLoginController::ReqActLoginGet(int day) {
    SendCommand<C2L_ActLoginGetCommand>([=](auto& request) { request.Id = day; });
}

}  // namespace VurHotfixRunTime
