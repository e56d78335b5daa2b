#include "features/modes/challenge/DailyChallengeController.h"

#include "clock/HeartBeatController.h"
#include "features/modes/challenge/DailyChallengeWndEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/DailyChallengeCommands.h"
#include "protocol/ErrorCode.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using namespace DailyChallengeWndEvent;

namespace {

constexpr int kNotNow = 426, kInTeam = 555;  // ids of texts

const AtLogin<L2C_DailyChallengeInfo, &DailyChallengeController::ReqDailyChallengeInfo> sAtLogin{26};
const InTown sAfterFight{[] { Game::Get<DailyChallengeController>().OpenWnd(); }};

// Returns the number that messages about purchases use for this kind: 1 for copper, 0 for potions.
int BuyType(int kind) { return kind == DailyChallengeController::Copper ? 1 : 0; }

}  // namespace

struct DailyChallengeController::Replies {
    static inline const Handlers sAll{
        OnView<L2C_DailyChallengeInfo>{[](DailyChallengeController& me, const auto& reply) {
            me.mDCState = reply.State;
            me.mDisplayList = reply.DisplayList;
            me.SetCounts(reply.CopperCount, reply.PotionCount);
            Game::EventMgr().Fire(DailyChallengeInfoEvent{});
        }},
        On<L2C_DailyChallengeDisplaySet>{[](DailyChallengeController& me, const auto& reply) {
            me.mDisplayList = reply.DisplayList;
            Game::EventMgr().Fire(DailyChallengeDisplaySetEvent{});
        }},
        On<L2C_DailyChallengePlay>{
            {.texts = {{Msg::ErrorCode::IsInTeam, kInTeam}}, .otherwise = kNotNow},
            [](DailyChallengeController& me, const auto& reply) {
                me.SetCounts(reply.CopperCount, reply.PotionCount);
                if (reply.IsQuick)
                    RewardItemWnd::ShowRewards(reply.Oitem);
                else
                    me.mOpenState = true;
                Game::EventMgr().Fire(DailyChallengePlayEvent{});
            },
        },
        On<L2C_DailyChallengeUpdateState>{[](DailyChallengeController& me, const auto& push) {
            if (push.State.empty()) return;
            for (const auto& changed : push.State)
                if (std::cmp_less(changed->TmpId, me.mDCState.size()) && changed->TmpId >= 0)
                    me.mDCState[static_cast<size_t>(changed->TmpId)] = changed->State;
            Game::EventMgr().Fire(DailyChallengeUpdateStateEvent{});
        }},
        On<L2C_DailyChallengeBuyCount>{[](DailyChallengeController& me, const auto& reply) {
            me.mCounts[reply.BuyTppe == BuyType(Copper) ? Copper : Potion] = reply.Count;
            Game::EventMgr().Fire(DailyChallengePlayEvent{});
        }},
    };
};

void DailyChallengeController::Init() {
    constexpr int kModule = 16;
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule,
                                               [] { Game::Get<DailyChallengeController>().ReqDailyChallengeInfo(); });
}

void DailyChallengeController::Reset() {
    ControllerBase::Reset();
    mDCState.clear();
    mDisplayList.clear();
    SetCounts(nullptr, nullptr);
    mOpenState = false;  // the window must not open for the next player
}

DailyChallengeController::State DailyChallengeController::StateOf(int id) const {
    return id >= 0 && std::cmp_less(id, mDCState.size()) ? static_cast<State>(mDCState[static_cast<size_t>(id)])
                                                         : Closed;
}

const Msg::DailyCopyCount& DailyChallengeController::Count(int kind) const {
    static const Msg::DailyCopyCount sNone;
    const bool isKnown = (kind == Copper || kind == Potion) && mCounts[kind];
    return isKnown ? *mCounts[kind] : sNone;
}

void DailyChallengeController::SetCounts(Counts copper, Counts potion) {
    mCounts[Copper] = std::move(copper);
    mCounts[Potion] = std::move(potion);
}

// ---- Requests

void DailyChallengeController::ReqDailyChallengeInfo() { SendCommand<C2L_DailyChallengeInfo>(); }

void DailyChallengeController::ReqDailyChallengeDisplaySet(const std::vector<int64_t>& displays) {
    SendCommand<C2L_DailyChallengeDisplaySet>([&](auto& request) { request.DisplayList = displays; });
}

void DailyChallengeController::ReqDailyChallengePlay(int id, bool isQuick) {
    mPlay.SendAwaiting<L2C_DailyChallengePlay>([&] {
        SendCommand<C2L_DailyChallengePlay>([&](auto& request) {
            request.TmpId = id;
            request.IsQuick = isQuick;
        });
    });
}

void DailyChallengeController::ReqDailyChallengeBuyCount(int kind) {
    SendCommand<C2L_DailyChallengeBuyCount>([kind](auto& request) { request.BuyTppe = BuyType(kind); });
}

void DailyChallengeController::OpenWnd() {
    if (std::exchange(mOpenState, false)) OpenWindow("DailyChallengeWnd");
}

}  // namespace VurHotfixRunTime
