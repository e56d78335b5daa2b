// The tower's fights: their scene and what stands around them.
#include "battle/hud/ModeFightWnd.h"
#include "features/modes/tower/TowerController.h"
#include "scenes/fights/FightScene.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::ExquisiteTower;
TowerController& Tower() { return Game::Get<TowerController>(); }
}  // namespace

class TowerFightMainBaseWnd final : public ModeFightWnd {
public:
    TowerFightMainBaseWnd() : ModeFightWnd(kMode) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Tower().C2L_DailyTowerSetMode(mode); }
    void TellLeaving() override { Tower().ReqLeaveDailyTowerFight(); }
};
static const auto sType = Describe<TowerFightMainBaseWnd, WindowBase>();

// Also where the search map fights.
class ProcedureTower final : public FightScene {
public:
    ProcedureTower() : FightScene(kMode, "TowerFightMainBaseWnd") {}

protected:
    void OnStage() override { Tower().C2L_DailyTowerFightReady(); }
};
static const RegisterProcedure<ProcedureTower> sProcedure{kMode, EProcedureType::PvpSeachMap};

}  // namespace VurHotfixRunTime
