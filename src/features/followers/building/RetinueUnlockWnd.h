#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"

struct UnitBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;
enum class EActionGuideType;

// Presents new followers one by one. After three seconds a touch shows the next one, at last the followers' building.
class RetinueUnlockWnd final : public WindowExtendCreateUnit {
public:
    RetinueUnlockWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int unitId);
    void SetNextGuide(EActionGuideType guide) { mGuide = guide; }  // starts this guide once the building is open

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

    std::deque<const ::UnitBase*> mUnits;  // new followers; the first is shown
    const WindowModel* mFigure = nullptr;
    EActionGuideType mGuide{};
    float mSeconds = 0;  // since the shown follower appeared
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
