// The scene in which the guild's boss is fought.
#include "battle/fight/FightScene.h"
#include "features/guild/boss/GuildBossController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
constexpr auto kMode = EProcedureType::GuildBoss;
GuildBossController& Boss() { return Game::Get<GuildBossController>(); }
}  // namespace

class ProcedureGuildBoss final : public FightScene {
public:
    ProcedureGuildBoss() : FightScene(kMode, {"GuildBossMainBaseWnd"}, {"HUD_GuildBoss", "HUDGuildBoss_Flag"}) {}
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
