#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The pets' house, where the player summons new pets and looks after those that he has.
class PetWnd final : public TabWindowBase {
public:
    PetWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "PetWnd2.0"; }
    void InitData(int way);  // 1 opens the page that summons new pets, any other number the player's pets

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    int TabFor(int wanted) override;

private:
    bool mIsToCall = false;
};

}  // namespace VurHotfixRunTime
