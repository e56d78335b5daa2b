#include "battle/dungeon/ProcedurePve.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/fight/BattleQueue.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "battle/run/ReenterPveController.h"
#include "features/guild/war/GuildWarController.h"
#include "features/stories/GossipController.h"
#include "features/tasks/TaskEvent.h"
#include "features/teams/TeamController.h"
#include "login/SystemDataAcquisitionController.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
const RegisterProcedure<ProcedurePve> sProcedure{EProcedureType::Pve};
}

void ProcedurePve::PreLoadRes() {
    StartCounting();
    Game::Get<SystemDataAcquisitionController>().ReqAcquisition(CountLoad());
    PreLoadWindow("FightMainBaseWnd");
    CountLoad(mPVEGameBuilder.PreLoadRes());
    if (!std::exchange(PVEFightingPlot::IsNext, false)) return;
    mPVEFightingPlot = std::make_unique<PVEFightingPlot>();
    CountLoad(mPVEFightingPlot->PreLoadRes());
}

void ProcedurePve::OnEnter(Machine& owner) {
    LoadingProcedure::OnEnter(owner);
    Listen<PveBattleCtrlEvents::SrvNoticeGameStartEvent>(&ProcedurePve::OnEventGameStart);
    if (!mPVEFightingPlot) ShowRun();
    if (Game::Get<ReenterPveController>().IsReenterPve()) {
        OnEventGameStart();
    } else {
        Game::WindowsMgr().ShowWindow<WaitingOtherWnd>();
        Game::Get<PveBattleController>().ReqPveBattleReadied();
    }
    Game::EventMgr().FireNow(TaskEvent::FSMcomplete{});
}

void ProcedurePve::ShowRun() { OpenWindow("FightMainBaseWnd", &mPVEGameBuilder); }

void ProcedurePve::OnEventGameStart() {
    if (mPVEFightingPlot) return mPVEFightingPlot->Start([this] { PlotFinish(); });
    WaitingOtherWnd::Lift();
    mPVEGameBuilder.Start();
}

// Begins the run after the story was told.
void ProcedurePve::PlotFinish() {
    mPVEFightingPlot->Release();
    ShowRun();
    mPVEGameBuilder.Start();
}

void ProcedurePve::OnUpdate(Machine& owner, float deltaTime) {
    if (mPVEFightingPlot) mPVEFightingPlot->Update(deltaTime);
    mPVEGameBuilder.Update(deltaTime);
}

void ProcedurePve::OnLeave(Machine& owner, bool isShutdown) {
    mPVEFightingPlot = nullptr;
    mPVEGameBuilder.Release();
    Game::Get<PveCampController>().IsCamping = false;
    Game::Get<TeamController>().ClearTeamInfo();
    Game::Get<GossipController>().Clear();
    Game::Get<GuildWarController>().ClearGuildWarTax();
    LoadingProcedure::OnLeave(owner, isShutdown);
    Game::Get<BattleQueue>().LeaveRun();
    Game::Get<BattleQueue>().SetSceneLoaded(false);
}

}  // namespace VurHotfixRunTime
