#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Raises a follower's level limit, one step after the other.
class FollowerBreakTips final : public WindowBase {
public:
    FollowerBreakTips() { SetWindowType(EWindowType::Tips); }
    void InitData(int64_t rid) { mRId = rid; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshInfo();
    void OnRetinueBreachEvent();
    void OnAdd();

    int64_t mRId = 0;
    std::optional<UnitItem> mHead;
    CostLine mCost;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
