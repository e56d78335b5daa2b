#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// Lists the rewards that players of each segment get at the end of a week and of a season.
class CompetitionRankRewardWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItems.clear(); }

private:
    void ShowTab(int tab);

    std::optional<TagTool> mTags;
    Rows mSegments;
    std::vector<ItemBoxes> mItems;
};

}  // namespace VurHotfixRunTime
