#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Announces that a pet has won a star. The window closes by itself.
class StarUpWnd_Pet final : public WindowBase {
public:
    StarUpWnd_Pet() { SetWindowType(EWindowType::SystemNotice); }
    void InitData(int petId) { mPetId = petId; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    int mPetId = 0;
    float mPassTime = 0;  // seconds since the window was shown
};

}  // namespace VurHotfixRunTime
