#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// The shown pet has won a star. It goes by itself.
class StarUpWnd_Pet final : public WindowBase {
public:
    StarUpWnd_Pet() { SetWindowType(EWindowType::SystemNotice); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    float mPassTime = 0;  // seconds
};

}  // namespace VurHotfixRunTime
