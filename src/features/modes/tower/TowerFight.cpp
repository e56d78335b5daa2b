// The scenes of the fights in the tower and in the wilds, which look alike and share their messages.
#include "battle/fight/FightScene.h"
#include "features/modes/tower/TowerController.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::ExquisiteTower;
TowerController& Tower() { return Game::Get<TowerController>(); }
}  // namespace

class WildsFight : public FightScene {
public:
    explicit WildsFight(EProcedureType mode = EProcedureType::PvpSeachMap)
        : FightScene(mode, {"TowerFightMainBaseWnd", "PvPRealMainWnd"}) {}

protected:
    void OnStage() override {
        OpenWindow("PvPRealMainWnd");
        Tower().C2L_DailyTowerFightReady();
    }
};
static const RegisterProcedure<WildsFight> sWilds{EProcedureType::PvpSeachMap};

class ProcedureTower final : public WildsFight {
public:
    ProcedureTower() : WildsFight(kMode) {}

protected:
    void OnStage() override {
        WildsFight::OnStage();
        Tower().OnFight();
    }
};
static const RegisterProcedure<ProcedureTower> sTower{kMode};

}  // namespace VurHotfixRunTime
