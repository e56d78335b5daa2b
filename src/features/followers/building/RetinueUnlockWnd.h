#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct UnitBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
enum class EActionGuideType;

// Someone joins the player. After three seconds a touch leads to who came next, at last to the followers' building.
class RetinueUnlockWnd final : public WindowExtendCreateUnit {
public:
    RetinueUnlockWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int unitId);
    void ExplainBehind(EActionGuideType guide) { mGuide = guide; }  // when the player stands in the building

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;
    void OnUnitAnimationLoaded(WindowModel& model) override;

private:
    void ShowFirst();
    void OnTouch();
    bool CanClose() const;

    std::deque<const ::UnitBase*> mUnits;  // the first one shows
    const WindowModel* mFigure = nullptr;
    EActionGuideType mGuide{};
    float mSeconds = 0;  // since he shows
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
