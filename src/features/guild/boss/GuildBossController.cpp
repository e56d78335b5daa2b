#include "features/guild/boss/GuildBossController.h"

#include "battle/fight/FightingController.h"
#include "battle/settlement/BossSettlement.h"
#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/teams/TeamController.h"
#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/GuildBossCommands.h"
#include "protocol/Items.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/shared/OpenWindow.h"
#include "world/builders/ProcedureTypes.h"

namespace VurHotfixRunTime {

struct GuildBossController::Replies {
    template <class Command>
    static On<Command> OnlyRefusals() {
        return {[](GuildBossController&, const auto&) {}};
    }

    static inline const Handlers sAll{
        OnView<L2C_GuildBossUIinfoCommand>{
            [](GuildBossController& me, const std::shared_ptr<Msg::L2C_GuildBossUIinfo>& reply) {
                constexpr int kFresh = 15'000;
                me.mInfo = reply;
                me.mInfoEnd = HeartBeatController::MSecond() + kFresh;
                Game::EventMgr().Fire(GuildBossUIinfoEvent{});
            }},
        On<L2C_GuildBossAllRankInfoCommand>{[](GuildBossController& me, const Msg::L2C_GuildBossAllRankInfo& reply) {
            constexpr int kFresh = 300'000;
            me.mRanks.assign(reply.Infos.begin(), reply.Infos.end());
            me.mRanksEnd = HeartBeatController::MSecond() + kFresh;
            OpenWindow("GuildBossRankWnd");
        }},
        OnlyRefusals<L2C_GuildBossStartCommand>(),  // on success the server sends the fight's scene
        OnlyRefusals<L2C_GuildBossReadyCommand>(),
        OnlyRefusals<L2C_GuildBossSetModeCommand>(),
        On<L2C_GuildBossSettleCommand>{[](GuildBossController&, const std::shared_ptr<Msg::L2C_GuildSettle>& push) {
            Game::Get<FightingController>().ShowResult(
                EProcedureType::GuildBoss, [push] { OpenWindow("GuildBossFinishWnd", BossSettlement(*push)); });
        }},
        OnView<L2C_GuildBossLeaveCommand>{[](GuildBossController&, const auto&) {}},
    };
};

// Asks the server anew when the boss's evening begins or ends: the boss and the fights left change then.
void GuildBossController::Init() {
    constexpr int kModule = 23;
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule, [this] {
        if (!mInfo) return;
        OnLeft();
        ReqGuildBossUIinfo();
    });
}

void GuildBossController::Reset() {
    ControllerBase::Reset();
    mInfo = nullptr;
    mRanks.clear();
    mInfoEnd = mRanksEnd = 0;
}

std::shared_ptr<const Msg::GuildBossLevelRankInfo> GuildBossController::GetRankInfo(int level) const {
    return Records::Find(mRanks, &Msg::GuildBossLevelRankInfo::Level, level);
}

void GuildBossController::ReqGuildBossUIinfo() {
    if (mInfo && HeartBeatController::MSecond() < mInfoEnd)
        Game::EventMgr().Fire(GuildBossUIinfoEvent{});
    else
        SendCommand<C2L_GuildBossUIinfoCommand>();
}

void GuildBossController::ReqGuildBossAllRankInfo() {
    if (HeartBeatController::MSecond() < mRanksEnd)
        OpenWindow("GuildBossRankWnd");
    else
        SendCommand<C2L_GuildBossAllRankInfoCommand>();
}

void GuildBossController::C2L_GuildBossStart() {
    constexpr int kNoFights = 827;
    if (!mInfo) return ReqGuildBossUIinfo();
    // A player in a team may not fight: if the team set out, he would be torn out of the fight.
    if (!Game::Get<TeamController>().CheckAlone()) return;
    if (mInfo->LeftCount < 1) return TipsWnd::ShowText(kNoFights);
    AskAboutGap(Game::Get<RetinueController>().Formation(), EditFormation, [this] {
        mStart.SendAwaiting<L2C_GuildBossStartCommand>([] { SendCommand<C2L_GuildBossStartCommand>(); });
    });
}

void GuildBossController::C2L_GuildBossReady() { SendCommand<C2L_GuildBossReadyCommand>(); }
void GuildBossController::C2L_GuildBossFight() { SendCommand<C2L_GuildBossFightCommand>(); }
void GuildBossController::C2L_GuildBossSetMode(Msg::SetModeType mode) {
    SendCommand<C2L_GuildBossSetModeCommand>([=](auto& request) { request.SetMode = mode; });
}
void GuildBossController::C2L_GuildBossLeave() { SendCommand<C2L_GuildBossLeaveCommand>(); }
void GuildBossController::C2L_ExitGuildBoss() { SendCommand<C2L_ExitGuildBossCommand>(); }

void GuildBossController::OnLeft() { mInfoEnd = mRanksEnd = 0; }

}  // namespace VurHotfixRunTime
