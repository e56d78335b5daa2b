#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"
#include "ui/rewards/RankRewards.h"

namespace VurHotfixRunTime {

// Shows the guilds' results at every level of the boss, and the rewards of each place.
class GuildBossRankWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    void ShowPage(int page);
    void ShowLevel(int level);

    std::optional<TagTool> mTags;
    Rows mLevels, mRanks;
    RankRewards mRewards;
};

}  // namespace VurHotfixRunTime
