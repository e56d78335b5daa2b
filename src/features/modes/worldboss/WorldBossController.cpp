#include "features/modes/worldboss/WorldBossController.h"

#include "battle/fight/FightingController.h"
#include "features/guide/FunctionController.h"
#include "features/modes/worldboss/WorldBossFinishWnd.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ReconnectHelper.h"
#include "protocol/ErrorCode.h"
#include "protocol/WorldBossCommands.h"
#include "startup/basics/Spans.h"
#include "ui/framework/WindowsManager.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

namespace {
constexpr int kModule = 19;  // row of ModuleBase with the boss's hours
const AtLogin<L2C_WbUIinfoCommand, &WorldBossController::C2L_WbUIInfo> sInfoAtLogin{45, 47.5};
}  // namespace

struct WorldBossController::Replies {
    static constexpr int kCannotEnter = 831;

    static inline const Handlers sAll{
        On<L2C_WbUIinfoCommand>{
            {.tellsRefusals = false, .isAll = true},  // the info counts whatever its result code is
            [](WorldBossController& me, const std::shared_ptr<Msg::L2C_WbUIinfo>& reply) {
                me.mInfo = reply;
                Game::EventMgr().FireNow(WbUIinfoEvent{});
            },
        },
        On<L2C_WbStartCommand>{
            {.texts = {{Msg::ErrorCode::WorldBossStartError, kCannotEnter}}},
            [](WorldBossController& me, const std::shared_ptr<Msg::L2C_WbStart>& reply) {
                me.mStart = reply;
                Game::EventMgr().FireNow(WbStartEvent{});
            },
        },
        On<L2C_WbRankCommand>{[](WorldBossController& me, const Msg::L2C_WbRank& reply) {
            const auto info = std::make_shared<Msg::L2C_WbUIinfo>(me.mInfo ? *me.mInfo : Msg::L2C_WbUIinfo());
            info->Ranks = reply.Rank;
            info->SelfRank = reply.SelfRank;
            me.mInfo = info;
            Game::EventMgr().FireNow(WbUIinfoEvent{});
        }},
        OnView<L2C_BossInfoCommand>{[](WorldBossController&, const Msg::L2C_BossInfo& reply) {
            constexpr float kWhole = 100;
            Game::EventMgr().FireNow(BossInfoEvent{reply.PercentHp / kWhole});
        }},
        On<L2C_WbSettleCommand>{[](WorldBossController&, const std::shared_ptr<Msg::L2C_WbSettle>& push) {
            Game::Get<FightingController>().ShowResult(EProcedureType::WorldBoss, [push] {
                Game::WindowsMgr().ShowWindow<WorldBossFinishWnd>(BossSettlement(*push));
            });
        }},
        OnView<L2C_WbReadyCommand>{[](WorldBossController&, const auto&) {}},
        OnView<L2C_WbSetModeCommand>{[](WorldBossController&, const auto&) {}},
        OnView<L2C_LeaveWbCommand>{[](WorldBossController&, const auto&) {}},
    };
};

void WorldBossController::Init() {
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] { C2L_WbUIInfo(); });
}

void WorldBossController::Reset() {
    ControllerBase::Reset();
    mInfo = nullptr;
    mStart = nullptr;
    if (!ReconnectHelper::IsInGame) CD = 0;  // after a log-out, the next character has no pause
}

OpenHours WorldBossController::Hours() { return OpenHours::OfModule(kModule); }

bool WorldBossController::IsButtonShown() {
    return Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType::WorldBoss, 0) &&
           Hours().Now() != OpenHours::Phase::Closed;
}

int64_t WorldBossController::SecondsToWait() const {
    constexpr int64_t kPause = 30'000;
    const int64_t left = CD + kPause - HeartBeatController::MSecond();
    return CD == 0 || left <= 0 ? 0 : (left + kSecond - 1) / kSecond;
}

void WorldBossController::C2L_WbUIInfo() { SendCommand<C2L_WbUIinfoCommand>(); }
void WorldBossController::C2L_WbStart() { SendCommand<C2L_WbStartCommand>(); }
void WorldBossController::C2L_WbReady() { SendCommand<C2L_WbReadyCommand>(); }
void WorldBossController::C2L_WbFight() { SendCommand<C2L_WbFightCommand>(); }
void WorldBossController::C2L_LeaveWb() { SendCommand<C2L_LeaveWbCommand>(); }
void WorldBossController::C2L_WbSetMode(Msg::SetModeType mode) {
    SendCommand<C2L_WbSetModeCommand>([=](auto& request) { request.SetMode = mode; });
}

void WorldBossController::OnLeft() {
    CD = HeartBeatController::MSecond();
    mStart = nullptr;
}

}  // namespace VurHotfixRunTime
