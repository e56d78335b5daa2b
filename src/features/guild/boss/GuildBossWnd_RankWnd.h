#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// Shows, beside the bosses, the members who hurt them most or the guilds' results at this level, and the latest hits.
class GuildBossWnd_RankWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void RefreshRank();
    void RefreshHarmInfo();

    std::optional<TagTool> mTags;
    Rows mRanks, mHits;
};

}  // namespace VurHotfixRunTime
