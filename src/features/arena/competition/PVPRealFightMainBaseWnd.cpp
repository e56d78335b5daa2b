// The window with the controls of a duel.
#include "battle/hud/ModeFightWnd.h"
#include "features/arena/competition/PVPUIController.h"
#include "features/arena/competition/PvPRealFinishWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static PVPUIController& Competition() { return Game::Get<PVPUIController>(); }

// The controls of a duel, without the buttons that let the game or a team's leader choose for the player.
class PVPRealFightMainBaseWnd final : public ModeFightWnd {
public:
    PVPRealFightMainBaseWnd() : ModeFightWnd(EProcedureType::PvpReal) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Competition().C2L_PvpSetMode(mode); }
    void TellLeaving() override { Competition().C2L_LeavePvp(); }
    void GoAway() override { Game::WindowsMgr().ShowWindow<PvPRealFinishWnd>(nullptr); }  // null: no result known yet
    void AfterShow() override {
        ModeFightWnd::AfterShow();
        for (const char* button : {"Hosting", "Button_StateLeader"}) SetActive(button, false);
    }
};
static const auto sMain = Describe<PVPRealFightMainBaseWnd, WindowBase>();

}  // namespace VurHotfixRunTime
