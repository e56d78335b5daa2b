#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// Shows the player's segment and its rewards, who fights for him, and the search for an opponent.
class CompetitionWnd_Pk final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void UpdateOneSecond(float) override { ShowWait(); }

private:
    void Refresh();
    void RefreshFormation();
    void RefreshSegmentInfo();
    void RefreshMatch();
    void ShowWait();

    UnitItems mTeam;
    ItemBoxes mMonthRewards, mWeekRewards;
};

}  // namespace VurHotfixRunTime
