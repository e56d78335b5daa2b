#pragma once
#include "features/pets/PetFeeding.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Feeds the shown pet, and nothing else.
class PetWnd_lair final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override { mFeeding.Show(); }
    void BeforeClose() override { mFeeding.Stop(); }

private:
    PetFeeding mFeeding;
};

}  // namespace VurHotfixRunTime
