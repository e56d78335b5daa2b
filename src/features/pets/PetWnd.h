#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The pets' house: calls new pets, and looks after those that the player has.
class PetWnd final : public TabWindowBase {
public:
    PetWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "PetWnd2.0"; }
    void InitData(int way);  // the jump's number; 1 opens the page for calls

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    int TabFor(int wanted) override;

private:
    bool mIsToCall = false;
};

}  // namespace VurHotfixRunTime
