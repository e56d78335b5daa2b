#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct UnitBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// Someone joins the player. After three seconds a touch leads to the followers' building.
class RetinueUnlockWnd final : public WindowExtendCreateUnit {
public:
    RetinueUnlockWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int unitId);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;
    void OnUnitAnimationLoaded(WindowModel& model) override;

private:
    bool CanClose() const;

    const ::UnitBase* mUnitBase = nullptr;
    float mSeconds = 0;  // since it shows
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
