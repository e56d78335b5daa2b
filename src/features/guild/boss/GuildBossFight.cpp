// The fight against the guild's boss: its scene, what stands around it, and its end.
#include "battle/fight/FightingController.h"
#include "battle/hud/ModeFightWnd.h"
#include "battle/hud/SampleFight.h"
#include "battle/hud/pages/ActingUnit.h"
#include "battle/settlement/BossFinishWnd.h"
#include "features/guild/boss/GuildBossController.h"
#include "scenes/fights/FightScene.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "world/units/UnitEvents.h"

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

// The boss and its health at the top of the screen, for scripts: in the mode itself it wears its own bar.
class GuildBossFightingWnd final : public WindowBase {
public:
    GuildBossFightingWnd() { SetWindowType(EWindowType::Main); }
    const char* BundleName() const override { return "WorldBossFightingWnd"; }

protected:
    void AfterShow() override {
        Listen<UnitEvents::AlterAttribute>(&GuildBossFightingWnd::Refresh);
        for (const char* part : {"grid", "Boss"}) SetActive(part, false);  // the square's before the world's boss
        Refresh();
    }

private:
    void Refresh() {
        const FightState* fight = Game::Get<FightingController>().Fight();
        SetActive("Top", fight && !fight->Defenders().empty());
        if (!fight || fight->Defenders().empty()) return;
        const auto& boss = *fight->Defenders().front();
        const auto* row = UnitBaseManager::instance().Find(static_cast<int>(boss.UnitId));
        const Msg::UnitAttr now = AttributesOf(boss);
        SetIcon("BossHead", EIconType::Unit, row ? row->Icon : "");
        SetText("BossName_Text", row ? row->Name : boss.Name);
        SetText("BossLevel_Text", engine::Format("LV.{0}", boss.Level));
        ShowRatio(Find<engine::Slider>("Slider_Hp1"), now.Hp, now.MaxHp);
        SetText("Text", engine::Format("{0}%", uint64_t{now.Hp} * 100 / std::max(now.MaxHp, 1u)), Find("Slider_Hp1"));
    }
};
static const auto sFighting = Describe<GuildBossFightingWnd, WindowBase>();
static const SampleWindow<GuildBossFightingWnd> sSampleFight{[] {
    BeginSampleFight({{3401, ""}});
    Game::WindowsMgr().ShowWindow<GuildBossFightingWnd>();
}};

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
