#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows what the chosen skill does and whom it can strike, until a target is touched.
class Tips_FightSkillWnd2 final : public WindowBase {
public:
    void InitData(int skillID, int skillLevel);
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    int mSkillID = 0, mSkillLevel = 0;
};

}  // namespace VurHotfixRunTime
