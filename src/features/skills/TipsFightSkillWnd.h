#pragma once
#include "ui/tips/TipsBase.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

// Shows what a skill does and whom it strikes. Opened by TipsHelper::ShowSkillTips.
class TipsFightSkillWnd final : public TipsBase, public ISkillTips {
public:
    const char* BundleName() const override { return "Tips_FightSkillWnd"; }
    void InitData(OpenBuildingType) override {}  // the tip is the same everywhere
    void SetSkill(int skillID, int skillLV) override;
    void SetTipsPos(engine::Node* aimsObj) override { PlaceBeside(aimsObj); }
};

}  // namespace VurHotfixRunTime
