#pragma once
#include "ui/framework/WindowBase.h"

struct SkillBase;

namespace engine {
struct PointerEvent;
}

namespace VurHotfixRunTime {

// Leads a new player through his first turn, page by page: whose turn it is, what the skills say, the first skill, whom
// to strike. Meanwhile the countdown stands still.
class GuideFightWnd final : public WindowBase {
public:
    GuideFightWnd() { SetWindowType(EWindowType::Guide); }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void StartNextStep();
    void Finish();
    void ShowFirstSkill();
    void PointAtSkill();
    void PointAtEnemy();

    std::vector<engine::Node*> mStepList;
    engine::Node* mClickGo = nullptr;  // the only node that answers a click
    int mCurrStep = -1;
    const SkillBase* mSkill = nullptr;  // the skill being explained
    engine::Ref<engine::Node> mSkillIcon;
};

}  // namespace VurHotfixRunTime
