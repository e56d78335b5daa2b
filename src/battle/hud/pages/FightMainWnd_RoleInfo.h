#pragma once
#include "engine/Registered.h"
#include "ui/framework/WindowBase.h"

namespace Msg {
struct BattleUnitData;
}

namespace VurHotfixRunTime {

namespace FightingEvents {
struct ReleaseSkillCountdownEvent;
}
namespace UnitEvents {
struct AlterAttribute;
}

// Shows the acting unit and its skills in every kind of fight; between fights, the player's own character.
class FightMainWnd_RoleInfo final : public WindowBase, public engine::Registered<FightMainWnd_RoleInfo> {
public:
    bool IsLoadAsync() const override { return false; }
    void InitData(bool getsHungry) { mGetsHungry = getsHungry; }  // false outside of dungeons: nobody gets hungry there

protected:
    void InitSubWindow() override;
    void AfterShow() override;

private:
    void Refresh();
    void ShowSkillsUnlessCamping();
    void ShowLevel(const Msg::BattleUnitData& unit);
    void RefreshExperience(const Msg::BattleUnitData& unit);
    void RefreshAttributes();
    void OnAlterAttribute(const UnitEvents::AlterAttribute& event);
    void OnCountdown(const FightingEvents::ReleaseSkillCountdownEvent& event);

    bool mGetsHungry = true;
};

}  // namespace VurHotfixRunTime
