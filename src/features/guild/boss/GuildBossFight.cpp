// The fight against the guild's boss: its scene, what stands around it, and its end.
#include "battle/hud/ModeFightWnd.h"
#include "battle/settlement/BossFinishWnd.h"
#include "features/guild/boss/GuildBossController.h"
#include "ui/Window.h"
#include "world/fights/FightScene.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::GuildBoss;
GuildBossController& Boss() { return Game::Get<GuildBossController>(); }
}  // namespace

class GuildBossMainBaseWnd final : public ModeFightWnd {
public:
    GuildBossMainBaseWnd() : ModeFightWnd(kMode) {}

protected:
    void TellMode(Msg::SetModeType mode) override { Boss().C2L_GuildBossSetMode(mode); }
    void TellLeaving() override { Boss().C2L_ExitGuildBoss(); }
};
static const auto sType = Describe<GuildBossMainBaseWnd, WindowBase>();

class GuildBossFinishWnd final : public BossFinishWnd {
public:
    GuildBossFinishWnd() : BossFinishWnd(68, [] { Boss().C2L_GuildBossLeave(); }) {}
};
static const auto sFinish = Describe<GuildBossFinishWnd, WindowBase>();
static const SampleWindow<GuildBossFinishWnd> sSample{
    [] { Game::WindowsMgr().ShowWindow<GuildBossFinishWnd>(BossSettlement::Sample()); }};

class ProcedureGuildBoss final : public FightScene {
public:
    ProcedureGuildBoss() : FightScene(kMode, "GuildBossMainBaseWnd", {"HUD_GuildBoss", "HUDGuildBoss_Flag"}) {}
    void OnLeave(Machine& owner, bool isShutdown) override {
        Boss().OnLeft();
        FightScene::OnLeave(owner, isShutdown);
    }

protected:
    void OnStage() override {
        Boss().C2L_GuildBossReady();
        Boss().C2L_GuildBossFight();
    }
};
static const RegisterProcedure<ProcedureGuildBoss> sProcedure{kMode};

}  // namespace VurHotfixRunTime
