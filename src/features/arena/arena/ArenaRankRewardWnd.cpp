#include "features/arena/arena/ArenaRankRewardWnd.h"

#include "tables/catalogue/Guild.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ArenaRankRewardWnd, WindowBase>();

void ArenaRankRewardWnd::AfterInit() {
    mRanges.Use(Find("MessageView"));
    RegisterEventClick("Close", [this] { Close(); });
}

void ArenaRankRewardWnd::AfterShow() {
    constexpr int kPlace = 564, kOnce = 567;
    mRanges.Fill(ArenaRankRewardBaseManager::instance().Rows(),
                 [this](engine::Node* row, const ArenaRankRewardBase& range) {
                     const bool isOne = range.minRank == range.maxRank;
                     const std::string ranks = engine::Format(isOne ? "{0}" : "{0}~{1}", range.minRank, range.maxRank);
                     SetText("RankText", CommonHelper::Format(kPlace, ranks), row);
                     SetText("MiscText", CommonHelper::Format(kOnce, range.onceReward.Num), row);
                     mItems.In(Find("ItemGrid", row)).ShowReward(range.dayReward);
                 });
}

}  // namespace VurHotfixRunTime
