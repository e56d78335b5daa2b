#include "features/modes/elite/EliteBossController.h"

#include "clock/HeartBeatController.h"
#include "features/modes/elite/BossWnd.h"
#include "features/modes/elite/EliteBossEvent.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/EliteBossCommands.h"
#include "startup/log/Logger.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

static const AtLogin<L2C_EliteBossInfo, &EliteBossController::ReqEliteBossInfo> sAtLogin{21};

struct EliteBossController::Replies {
    static void Put(EliteBossController& me, const Msg::L2C_EliteBossCall& call) {
        if (!Records::At(me.mEliteBossInfos, call.Index))
            return Logger::LogErrorFormat("Beyond the length of the EliteBossInfo Count:{0} :{1}",
                                          me.mEliteBossInfos.size(), call.Index);
        if (!call.Info) return;
        me.mEliteBossInfos[static_cast<size_t>(call.Index)] = call.Info;
        me.EliteBossHint();
        Game::EventMgr().Fire(EliteBossEvent::EliteBossCallEvent{});
    }

    static inline const Handlers sAll{
        On<L2C_EliteBossInfo>{[](EliteBossController& me, const auto& reply) {
            me.mEliteBossInfos.assign(reply.Info.begin(), reply.Info.end());
            me.mCount = std::min(reply.Count, kMostFights);
            if (reply.NeedUpdate) return me.ReqEliteBossInfo();
            me.EliteBossHint();
            Game::EventMgr().Fire(EliteBossEvent::EliteBossInfoUpdateEvent{});
        }},
        On<L2C_EliteBossInfoUpdate>{[](EliteBossController& me, const auto& push) {
            if (push.NeedUpdate) me.ReqEliteBossInfo();
        }},
        On<L2C_EliteBossChallenge>{[](const Msg::L2C_EliteBossChallenge&) {}},
        On<L2C_EliteBossCall>{[](EliteBossController& me, const auto& reply) { Put(me, reply); }},
    };
};

void EliteBossController::Init() {
    constexpr int kModule = 32;  // row of ModuleBase: the hours when the player gets new fights
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqEliteBossInfo(); });
}

// Empties the slot of a boss whose time is over, and asks the server for all slots anew.
void EliteBossController::Update(float deltaTime) {
    ControllerBase::Update(deltaTime);
    const int64_t now = HeartBeatController::MSecond();
    for (auto& slot : mEliteBossInfos) {
        if (slot->DeleteTime < 1 || slot->DeleteTime >= now) continue;
        slot = std::make_shared<Msg::EliteBossInfo>();
        return ReqEliteBossInfo();
    }
}

void EliteBossController::Reset() {
    ControllerBase::Reset();
    mEliteBossInfos.clear();
}

bool EliteBossController::IsNull(const Msg::EliteBossInfo& slot) { return slot.BossId + slot.DeleteTime == 0; }

std::shared_ptr<const Msg::EliteBossInfo> EliteBossController::NullEliteBoss() const {
    const auto first = std::ranges::min_element(mEliteBossInfos, {}, [](const auto& slot) {
        // Free slots come first. DeleteTime alone would not tell them from a boss who never leaves: both have 0.
        return std::pair(!IsNull(*slot), slot->DeleteTime);
    });
    return first == mEliteBossInfos.end() ? nullptr : *first;
}

// Sets the town's red dot, unless the bosses' window is open.
void EliteBossController::EliteBossHint() const {
    const auto* window = Game::WindowsMgr().FindWindow<BossWnd>();
    if (window && window->IsVisible()) return;
    const bool isSomebodyThere = std::ranges::any_of(mEliteBossInfos, [](const auto& slot) { return !IsNull(*slot); });
    Game::Get<RemindController>().SetSign(isSomebodyThere, Build_Bubble::Boss, Build_Child::Subset_0);
}

// ---- Requests

void EliteBossController::ReqEliteBossInfo() { SendCommand<C2L_EliteBossInfo>(); }
void EliteBossController::ReqEliteBossChallenge(int slot) {
    SendCommand<C2L_EliteBossChallenge>([slot](auto& request) { request.Index = slot; });
}
void EliteBossController::ReqEliteBossCall() { SendCommand<C2L_EliteBossCall>(); }

}  // namespace VurHotfixRunTime
