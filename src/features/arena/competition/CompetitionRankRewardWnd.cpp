#include "features/arena/competition/CompetitionRankRewardWnd.h"

#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "ui/pictures/AtlasHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<CompetitionRankRewardWnd, WindowBase>();

void CompetitionRankRewardWnd::AfterInit() {
    mTags.emplace(Find("Tag"), [this](auto&) { ShowTab(mTags->GetSelectTagIndex()); });
    engine::Node* view = Find("MessageView");
    mSegments.Use(Find("Content", view), Find("Text_Info", view));
    RegisterEventClick("Close", [this] { Close(); });
}

void CompetitionRankRewardWnd::AfterShow() {
    mTags->Select(0);
    ShowTab(0);
}

void CompetitionRankRewardWnd::ShowTab(int tab) {
    mItems.clear();
    mSegments.Fill(SegmentBaseManager::instance().Rows(), [=, this](engine::Node* row, const SegmentBase& segment) {
        SetText("RankText", segment.name, row);
        SetPicture("SegmentIcon", AtlasHelper::PvPAltas, segment.icon, row);
        mItems.emplace_back(Find("ItemGrid", row)).ShowReward(tab == 0 ? segment.weekReward : segment.seasonReward);
    });
}

}  // namespace VurHotfixRunTime
