#include "battle/hud/ModeFightWnd.h"
#include "features/modes/tower/TowerController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
TowerController& Tower() { return Game::Get<TowerController>(); }
}  // namespace

// The window with the controls of the fights in the tower and in the wilds.
class TowerFightMainBaseWnd final : public ModeFightWnd {
public:
    TowerFightMainBaseWnd() : ModeFightWnd(EProcedureType::ExquisiteTower) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Tower().C2L_DailyTowerSetMode(mode); }
    void TellLeaving() override { Tower().ReqLeaveDailyTowerFight(); }
};
static const auto sType = Describe<TowerFightMainBaseWnd, WindowBase>();

}  // namespace VurHotfixRunTime
