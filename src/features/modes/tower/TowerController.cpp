#include "features/modes/tower/TowerController.h"

#include "battle/fight/FightingController.h"
#include "clock/HeartBeatController.h"
#include "features/modes/tower/ChooseReFollowWnd.h"
#include "features/modes/tower/TowerFinishWnd.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/DailyTowerCommands.h"
#include "tables/catalogue/Towers.h"
#include "ui/framework/WindowsManager.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

using Msg::L2C_DailyTowerInfo, Msg::TowerGameSate;

namespace {
const InTown sBackFromAFight{[] { Game::Get<TowerController>().OpenWnd(); }};
}  // namespace

// Replaces the state by a changed copy: a window may still read the old one.
template <class F>
void TowerController::Change(F change) {
    const auto info = std::make_shared<L2C_DailyTowerInfo>(*mInfo);
    change(*info);
    mInfo = info;
}

struct TowerController::Replies {
    static void OnUpdate(TowerController& me, const Msg::L2C_DailyTowerUpdate& push) {
        using Type = Msg::DailyTowerType;
        me.Change([&](L2C_DailyTowerInfo& info) {
            if (push.Type == Type::UpdateStateMonster) info.Mstate = push.Mstate;
            if (push.Type == Type::UpdateStateAll)
                for (const auto& state : push.State) Records::Put(info.State, &TowerGameSate::Id, state);
            if (push.Type != Type::UpdateStateMonster) info.SkillFlag = push.SkillFlag;
        });
        Game::EventMgr().Fire(TowerEvent::TowerUpdateEvent{});
    }

    static void OnRandomUsed(TowerController& me) {
        Game::WindowsMgr().CloseWindow<ChooseReFollowWnd>();
        const auto done = std::exchange(me.mTowerRandomAction, nullptr);
        if (done) done();
    }

    static inline const Handlers sAll{
        OnView<L2C_DailyTowerInfoCommand>{[](TowerController& me, const std::shared_ptr<L2C_DailyTowerInfo>& reply) {
            me.mInfo = reply;
            Game::EventMgr().Fire(TowerEvent::TowerResetEvent{});
        }},
        On<L2C_DailyTowerPlayCommand>{[](TowerController& me, const Msg::L2C_DailyTowerPlay& reply) {
            if (!reply.IsQuick) return;  // L2C_NoticeTransScene opens the fight's scene
            me.Change([&](L2C_DailyTowerInfo& info) { info.HadFast = reply.HadFast; });
            Game::EventMgr().Fire(TowerEvent::TowerUpdateStateEvent{});
            RewardItemWnd::ShowRewards(reply.Oitem);
        }},
        On<L2C_DailyTowerUpdateStateCommand>{[](TowerController& me, const auto& push) {
            me.Change([&](L2C_DailyTowerInfo& info) {
                info.CurLayer = push.CurLayer;
                info.HisLayer = push.HisLayer;
            });
            Game::EventMgr().Fire(TowerEvent::TowerUpdateStateEvent{});
        }},
        On<L2C_DailyTowerUpdateCommand>{[](TowerController& me, const auto& push) { OnUpdate(me, push); }},
        // Asks for the tower's new state, since the reply has none.
        On<L2C_DailyTowerResetCommand>{[](TowerController& me, const auto&) {
            me.Change([](L2C_DailyTowerInfo& info) { info.UpdateTime = 0; });
            me.ReqDailyTowerInfo();
        }},
        On<L2C_DailyTowerRandomCommand>{[](TowerController&, const Msg::L2C_DailyTowerRandom& reply) {
            Game::EventMgr().Fire(TowerEvent::TowerRandomEvent{reply.BaseId});
        }},
        On<L2C_DailyTowerRandomUseCommand>{
            [](TowerController& me, const auto&) { OnRandomUsed(me); },
            [](TowerController& me, const auto&) {
                me.mTowerRandomAction = nullptr;
                OnRandomUsed(me);
            },
        },
        On<L2C_DailyTowerBoxCommand>{[](TowerController& me, const Msg::L2C_DailyTowerBox& reply) {
            me.Change([&](L2C_DailyTowerInfo& info) { info.BoxSate.push_back(reply.BoxSate); });
            Game::EventMgr().Fire(TowerEvent::TowerBoxUpdateEvent{});
            RewardItemWnd::ShowRewards(reply.Oitem);
        }},
        On<L2C_DailyTowerDisplaySetCommand>{[](TowerController& me, const Msg::L2C_DailyTowerDisplaySet& reply) {
            me.Change([&](L2C_DailyTowerInfo& info) { info.DisplayList = reply.DisplayList; });
            Game::EventMgr().Fire(TowerEvent::TowerDisplaySetEvent{});
        }},
        OnView<L2C_DailyTowerFightReadyCommand>{[](TowerController&, const auto&) {}},
        On<L2C_DailyTowerSettleCommand>{
            {.isQuiet = true, .isAll = true},
            [](TowerController&, const std::shared_ptr<Msg::L2C_DailyTowerSettle>& push) {
                Game::Get<FightingController>().ShowResult(
                    EProcedureType::ExquisiteTower, [push] { Game::WindowsMgr().ShowWindow<TowerFinishWnd>(push); });
            },
        },
        OnView<L2C_DailyTowerSetModeCommand>{[](TowerController&, const auto&) {}},
        OnView<RspLeaveDailyTowerFightCommand>{[](TowerController&, const auto&) {}},
    };
};

void TowerController::Init() {
    constexpr int kModule = 17;
    ControllerBase::Init();
    if (!mInfo) mInfo = std::make_shared<L2C_DailyTowerInfo>();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { ReqDailyTowerInfo(); });
}

// Empties the state instead of dropping it: an open window may read it.
void TowerController::Reset() {
    ControllerBase::Reset();
    mInfo = std::make_shared<L2C_DailyTowerInfo>();
    mTowerRandomAction = nullptr;
    mOpenState = false;
}

// ---- The state of the tower

const std::vector<int64_t>& TowerController::DisplayList() const { return mInfo->DisplayList; }
bool TowerController::IsJoinDisplay(int64_t id) const { return std::ranges::count(mInfo->DisplayList, id) > 0; }

std::shared_ptr<const TowerGameSate> TowerController::GetTowerGameSate(int64_t id) const {
    return Records::Find(mInfo->State, &TowerGameSate::Id, id);
}

std::vector<int64_t> TowerController::DeadId() const {
    std::vector<int64_t> fallen;
    for (const auto& state : mInfo->State)
        if (state && state->Dead == 1) fallen.push_back(state->Id);
    return fallen;
}

bool TowerController::BoxSate(int layer) const { return std::ranges::count(mInfo->BoxSate, layer) == 0; }

int TowerController::Height() { return DailyTowerBaseManager::instance().Size(); }
int TowerController::ChallengeLayer() const { return std::min(mInfo->CurLayer + 1, Height()); }

// ---- Requests

void TowerController::ReqDailyTowerInfo() {
    if (HeartBeatController::MSecond() < mInfo->UpdateTime)
        Game::EventMgr().Fire(TowerEvent::TowerUpdateStateEvent{});
    else
        SendCommand<C2L_DailyTowerInfoCommand>();
}

void TowerController::ReqDailyTowerPlay(bool isQuick) {
    SendCommand<C2L_DailyTowerPlayCommand>([=](auto& request) { request.IsQuick = isQuick; });
}
void TowerController::ReqDailyTowerReset() { SendCommand<C2L_DailyTowerResetCommand>(); }
void TowerController::ReqDailyTowerRandom() { SendCommand<C2L_DailyTowerRandomCommand>(); }

void TowerController::ReqDailyTowerRandomUse(int index, int64_t id, std::function<void()> done) {
    mTowerRandomAction = std::move(done);
    SendCommand<C2L_DailyTowerRandomUseCommand>([=](auto& request) {
        request.Idx = index;
        request.Id = id;
    });
}

void TowerController::ReqDailyTowerBox(int layer) {
    mChests[layer].SendAwaiting<L2C_DailyTowerBoxCommand>(
        [=] { SendCommand<C2L_DailyTowerBoxCommand>([=](auto& request) { request.BoxSate = layer; }); });
}
void TowerController::ReqDailyTowerDisplaySet(const std::vector<int64_t>& team) {
    SendCommand<C2L_DailyTowerDisplaySetCommand>([&](auto& request) { request.DisplayList = team; });
}

void TowerController::C2L_DailyTowerFightReady() { SendCommand<C2L_DailyTowerFightReadyCommand>(); }
void TowerController::ReqLeaveDailyTowerFight() { SendCommand<ReqLeaveDailyTowerFightCommand>(); }
void TowerController::C2L_DailyTowerSetMode(Msg::SetModeType mode) {
    SendCommand<C2L_DailyTowerSetModeCommand>([=](auto& request) { request.SetMode = mode; });
}

void TowerController::OpenWnd() {
    if (std::exchange(mOpenState, false)) OpenWindow("LingLongTowerWnd");
}

}  // namespace VurHotfixRunTime
