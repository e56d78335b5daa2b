#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Announces the aim of a run as it begins; closes after two seconds.
class PveStartWnd final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void InitTask();
    float mTimeLeft = 0;
};

}  // namespace VurHotfixRunTime
