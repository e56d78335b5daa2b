// Shows how the fight against the guild's boss ended.
#include "battle/settlement/BossFinishWnd.h"
#include "features/guild/boss/GuildBossController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static GuildBossController& Boss() { return Game::Get<GuildBossController>(); }

class GuildBossFinishWnd final : public BossFinishWnd {
public:
    GuildBossFinishWnd() : BossFinishWnd(68, [] { Boss().C2L_GuildBossLeave(); }) {}
};
static const auto sFinish = Describe<GuildBossFinishWnd, WindowBase>();
static const SampleWindow<GuildBossFinishWnd> sSample{
    [] { Game::WindowsMgr().ShowWindow<GuildBossFinishWnd>(BossSettlement::Sample()); }};

}  // namespace VurHotfixRunTime
