/*
 * Keeps the server's login gift record and decides when the gifts' window opens. A request with
 * `reset` opens it at once if the record is there, or else when the reply arrives, with mIsAsked
 * carrying the wish over. A reply that nobody asked for fires Greeting::Changed instead, and the
 * greeting works through IsDue and OpenGifts. PopupState keeps the window from opening by itself
 * twice.
 */
#include "features/events/weeks/LoginRewardController.h"

#include "clock/HeartBeatController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/GuideController.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/LoginRewardCommands.h"
#include "scenes/procedures/SceneController.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const InTown sRequest{[] { Game::Get<LoginRewardController>().ReqLoginRewardInfo(false); }};
static const Greeting sGreeting{[] { return Game::Get<LoginRewardController>().IsDue(); },
                                [] { return Game::Get<LoginRewardController>().OpenGifts(); }};

struct LoginRewardController::Replies {
    static inline const Handlers sAll{
        On<L2C_LoginRewardInfo>{[](LoginRewardController& me, const std::shared_ptr<Msg::L2C_LoginRewardInfo>& info) {
            me.mInfo = info;
            const bool isAsked = std::exchange(me.mIsAsked, false);
            // A reply to a press clears PopupState, or OpenGifts would refuse. Another reply can
            // only set it, when today's gift is already taken.
            me.PopupState = !isAsked && (me.PopupState || info->HadGet);
            if (isAsked)
                me.OpenGifts();
            else
                Game::EventMgr().Fire(Greeting::Changed{});
        }},
        On<L2C_LoginRewardGet>{[](LoginRewardController& me, const auto& reply) {
            Records::Replace(me.mInfo, [](auto& info) { info.HadGet = true; });
            RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(LoginGiftEvent{});
        }},
    };
};

void LoginRewardController::Init() {
    constexpr int kModule = 22;
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] {
        // The record must go first: ReqLoginRewardInfo sends its command only while mInfo is null.
        mInfo = nullptr;
        PopupState = false;
        ReqLoginRewardInfo(false);
    });
}

void LoginRewardController::Reset() {
    ControllerBase::Reset();
    mInfo = nullptr;
    PopupState &= ReconnectHelper::IsInGame;  // after a reconnect, the window does not open again
    mIsAsked = false;
}

bool LoginRewardController::HadGet() const { return mInfo && mInfo->HadGet; }

void LoginRewardController::ReqLoginRewardInfo(bool reset) {
    if (!IsFunctionOpen<ClientBuildingType::LoginReward>()) return;
    if (reset) PopupState = false;
    if (!mInfo) {
        // An earlier press stays noted even if a call with false follows before the reply.
        mIsAsked |= reset;
        return void(SendCommand<C2L_LoginRewardInfo>());
    }
    if (reset) OpenGifts();
}

bool LoginRewardController::IsDue() const {
    // HadGet() is false without a record, so the window counts as due before the server answers;
    // OpenGifts then refuses.
    return !PopupState && !HadGet() && IsFunctionOpen<ClientBuildingType::LoginReward>();
}

bool LoginRewardController::OpenGifts() {
    const bool isInTown = Game::Get<SceneController>().SceneID == EProcedureType::House;
    // A refusal leaves PopupState as it was, so a window held back by a guide or by another scene
    // stays due.
    if (!mInfo || PopupState || !isInTown || Game::Get<GuideController>().IsGuideing()) return false;
    PopupState = true;
    return OpenWindow("SevenLoginWnd") != nullptr;
}

void LoginRewardController::ReqLoginRewardGet() { SendCommand<C2L_LoginRewardGet>(); }

}  // namespace VurHotfixRunTime
