// The scene that plays the arena's fights back: the player watches a fight, or skips to its result.
#include "battle/fight/FightScene.h"
#include "features/arena/arena/ArenaUIController.h"
#include "features/arena/arena/PvPFinishWnd.h"
#include "ui/Window.h"
#include "world/events/FightingEvents.h"

namespace VurHotfixRunTime {

class ProcedurePvp final : public FightScene {
public:
    ProcedurePvp() : FightScene(EProcedureType::Pvp, {"PvPMainWnd"}) {}

protected:
    void OnStage() override {
        mIsOver = false;
        Listen<FightingEvents::FightingFinishEvent>(&ProcedurePvp::OnFightFinish);
        Listen<ArenaWndEvent::ArenaSettleEvent>(&ProcedurePvp::ShowResult);
    }

private:
    void OnFightFinish() {
        mIsOver = true;
        ShowResult();
    }
    // Shows the result once the last round was seen and the server has sent the result, in whichever order.
    void ShowResult() {
        const auto& settlement = Game::Get<ArenaUIController>().SettleData();
        if (mIsOver && settlement) Game::WindowsMgr().ShowWindow<PvPFinishWnd>(settlement);
    }

    bool mIsOver = false;
};
static const RegisterProcedure<ProcedurePvp> sProcedure{EProcedureType::Pvp};

}  // namespace VurHotfixRunTime
