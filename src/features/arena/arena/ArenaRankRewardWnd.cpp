#include "features/arena/arena/ArenaRankRewardWnd.h"

#include "tables/catalogue/Guild.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ArenaRankRewardWnd, WindowBase>();

void ArenaRankRewardWnd::AfterInit() {
    engine::Node* view = Find("MessageView");
    mRanges.Use(Find("Content", view), Find("Text_Info", view));
    RegisterEventClick("Close", [this] { Close(); });
}

void ArenaRankRewardWnd::AfterShow() {
    constexpr int kPlace = 564, kOnce = 567;
    mItems.clear();
    mRanges.Fill(ArenaRankRewardBaseManager::instance().Rows(),
                 [this](engine::Node* row, const ArenaRankRewardBase& range) {
                     const bool isOne = range.minRank == range.maxRank;
                     const std::string ranks = engine::Format(isOne ? "{0}" : "{0}~{1}", range.minRank, range.maxRank);
                     SetText("RankText", CommonHelper::Format(kPlace, ranks), row);
                     SetText("MiscText", CommonHelper::Format(kOnce, range.onceReward.Num), row);
                     mItems.emplace_back(Find("ItemGrid", row)).ShowReward(range.dayReward);
                 });
}

}  // namespace VurHotfixRunTime
