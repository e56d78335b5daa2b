#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

struct TopGradeUpdateEvent;

// A page of the skill hall for growth beyond the highest level: points and material raise one of six attributes, and
// the sum of all six brings a bonus at each stage.
class BeyondWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnTopGradeUpdate(const TopGradeUpdateEvent& event);
    void Refresh();
    void RefreshAtrri(int index);
    void RefreshByStageLv();
    void OnSelect(int index);
    void OnLevelUp();
    void OnReset();

    CostLine mCost;
    WaitButton mWait;
    int mPicked = -1;
};

}  // namespace VurHotfixRunTime
