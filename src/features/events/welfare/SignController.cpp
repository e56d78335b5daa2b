/*
 * Holds the month's sign-ins as the server last sent them and offers the sign-in page as a
 * greeting. The reply to ReqSign() fills the public fields, sets the reminder sign and fires
 * SignUpdateEvent, on which the page redraws. The reply to a claim shows the items and calls
 * ReqSign() again, so the fields change only through the info reply. Open remembers that the page
 * was offered and keeps IsDue() false until Reset() clears it.
 */
#include "features/events/welfare/SignController.h"

#include "clock/HeartBeatController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "features/remind/RemindController.h"
#include "features/remind/RemindEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/SignCommands.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kModule = 14, kPage = 1;

const AtLogin<L2C_RspSignInfo, &SignController::ReqSign> sAtLogin{1};
const Greeting sGreeting{[] { return Game::Get<SignController>().IsDue(); },
                         [] { return Game::Get<SignController>().OpenSign(); }};

}  // namespace

struct SignController::Replies {
    static inline const Handlers sAll{
        OnView<L2C_RspSignInfo>{[](SignController& me, const auto& sign) {
            me.mDays = sign.Days;
            me.mDayCount = sign.DayCount;
            me.IsSign = sign.IsSign;
            me.mCurDay = sign.CurDay;
            Game::Get<RemindController>().SetSign(sign.IsSign, Build_Bubble::Welfare, Build_Child::Subset_0);
            // Fired last, because the listeners read the fields set above.
            Game::EventMgr().Fire(RemindEvent::SignUpdateEvent{});
        }},
        On<L2C_RspSignObtainItem>{[](SignController& me, const auto& reply) {
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.ReqSign();  // requests which day is next
        }},
    };
};

void SignController::Init() {
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqSign(); });
}

void SignController::Reset() {
    ControllerBase::Reset();
    // While in game, Open keeps its value; otherwise it becomes false and the next login can greet
    // again.
    Open &= ReconnectHelper::IsInGame;  // after a reconnect, the page does not open again
}

bool SignController::IsDue() const {
    return !Open && IsSign && Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::Welfare, kPage);
}

// Opens the sign-in page if a reward waits, but not during a guide, whose button the page would hide.
bool SignController::OpenSign() {
    if (!IsDue() || Game::Get<GuideController>().IsGuideing()) return false;
    // Set before the window opens and kept even if that fails, so there is one attempt for each
    // login. A running guide returns earlier and leaves a later attempt possible.
    Open = true;
    return OpenWindow("WelfareWnd", 0) != nullptr;
}

void SignController::ReqSign() { SendCommand<C2L_ReqSignInfo>(); }
void SignController::ReqSignIn() { SendCommand<C2L_SignIn>(); }

}  // namespace VurHotfixRunTime
