// The scene of duels: both players choose at the same time, round after round.
#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightScene.h"
#include "battle/fight/FightingController.h"
#include "battle/run/ReenterPveController.h"
#include "features/arena/competition/PVPUIController.h"
#include "protocol/PVPReal.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::PvpReal;
PVPUIController& Competition() { return Game::Get<PVPUIController>(); }
}  // namespace

// The scene of a duel, which begins for both players at once. A player who reconnects joins the running duel.
class ProcedureRealPvp final : public FightScene {
public:
    ProcedureRealPvp() : FightScene(kMode, {"PVPRealFightMainBaseWnd", "PvPRealMainWnd"}) {}

protected:
    bool IsReady() const override { return mIsReady; }
    void OnStage() override;

private:
    void Begin();
    static void ShowScene();
    void RequestOpponent() { Competition().C2LPvpInfo(); }  // the opponent is known only once the fight has begun
    void OnSettle(const PvpUIEvent::PvpSettleEvent& event);
    engine::Task<> WaitForTheOther();

    bool mIsReady = false;
    engine::TaskScope mWait;
};
static const RegisterProcedure<ProcedureRealPvp> sProcedure{kMode};

void ProcedureRealPvp::OnStage() {
    mWait.Clear();
    Listen<PvpUIEvent::PvpReadyEvent>(&ProcedureRealPvp::Begin);
    Listen<PvpUIEvent::PvpSettleEvent>(&ProcedureRealPvp::OnSettle);
    Listen<FightingEvents::FightingStartEvent>(&ProcedureRealPvp::RequestOpponent);
    OpenWindow("PvPRealMainWnd");
    const auto last = Game::Get<ReenterPveController>().TakeLastPvp();
    mIsReady = last != nullptr;
    if (last) {
        GoOn(*last);
        ShowScene();
    } else {
        mWait.Run(WaitForTheOther());
    }
    Competition().C2L_PvpReady();
    if (const auto& settlement = Competition().Settlement()) OnSettle({settlement});
}

void ProcedureRealPvp::Begin() {
    if (std::exchange(mIsReady, true)) return;
    Game::Get<BattleQueue>().Block(false);
    ShowScene();
}

void ProcedureRealPvp::ShowScene() { Game::EventMgr().Fire(PvpUIEvent::LoadingCloseEvent{}); }

// Waits a while for the other player to load the scene, then begins the fight without him.
engine::Task<> ProcedureRealPvp::WaitForTheOther() {
    constexpr float kPatience = 15;
    co_await engine::Seconds(kPatience);
    Begin();
}

// Ends the duel: at once if a player has left, else after its last round was seen.
void ProcedureRealPvp::OnSettle(const PvpUIEvent::PvpSettleEvent& event) {
    constexpr int kOtherLeft = 703;
    if (!event.Data->IsLeaveTrigger) return EndFight();
    mWait.Clear();
    Game::Get<FightingController>().LeaveFight();
    ShowScene();
    if (event.Data->IsWin) TipsWnd::ShowText(kOtherLeft);
}

}  // namespace VurHotfixRunTime
