#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Teaches how to walk in a dungeon: the player touches a place on the right, then one on the left, and the party goes.
class GuideInstanceWnd final : public WindowBase {
public:
    GuideInstanceWnd() { SetWindowType(EWindowType::Guide); }
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnTouch(size_t step);

    std::vector<engine::Node*> mStepList;
};

}  // namespace VurHotfixRunTime
