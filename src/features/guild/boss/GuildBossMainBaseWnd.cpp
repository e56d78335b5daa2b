// The window with the controls of the fight against the guild's boss.
#include "battle/hud/ModeFightWnd.h"
#include "battle/settlement/BossSettlement.h"
#include "features/guild/boss/GuildBossController.h"
#include "ui/Window.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static GuildBossController& Boss() { return Game::Get<GuildBossController>(); }

class GuildBossMainBaseWnd final : public ModeFightWnd {
public:
    GuildBossMainBaseWnd() : ModeFightWnd(EProcedureType::GuildBoss) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Boss().C2L_GuildBossSetMode(mode); }
    void TellLeaving() override { Boss().C2L_ExitGuildBoss(); }
    void GoAway() override { OpenWindow("GuildBossFinishWnd", BossSettlement()); }  // the results come later
};
static const auto sType = Describe<GuildBossMainBaseWnd, WindowBase>();

}  // namespace VurHotfixRunTime
