#include "battle/fight/FightingController.h"
#include "battle/hud/SampleFight.h"
#include "battle/hud/pages/ActingUnit.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "world/units/UnitEvents.h"

namespace VurHotfixRunTime {

// Shows the boss and its health at the top of the screen. Only scripts open this window: the fight itself shows the
// health above the boss.
class GuildBossFightingWnd final : public WindowBase {
public:
    GuildBossFightingWnd() { SetWindowType(EWindowType::Main); }
    const char* BundleName() const override { return "WorldBossFightingWnd"; }

protected:
    void AfterShow() override {
        Listen<UnitEvents::AlterAttribute>(&GuildBossFightingWnd::Refresh);
        for (const char* part : {"grid", "Boss"}) SetActive(part, false);  // hides the nodes for the world's boss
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

}  // namespace VurHotfixRunTime
