#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/TagTool.h"
#include "ui/rewards/RankRewards.h"

namespace VurHotfixRunTime {

// Shows how the guilds stand at every level of the boss, and what each place earns.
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
