#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/rewards/RankRewards.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// The world's boss seen from the town: its health, its hours, who hurt it most, the rewards, and the way there.
class WorldBossWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void UpdateOneSecond(float) override { ShowHours(); }

private:
    void ShowPage(int page);
    void Refresh();
    void ShowHours();
    void Join();

    std::optional<TagTool> mTags;
    Rows mRanks;
    RankRewards mRewards;
    ItemBoxes mItems;
    WaitButton mJoin;
};

}  // namespace VurHotfixRunTime
