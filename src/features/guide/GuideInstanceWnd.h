#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Teaches the first steps in a dungeon: the player touches where the party shall go, to the right, then back.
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
