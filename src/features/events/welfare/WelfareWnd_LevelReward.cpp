#include "features/events/welfare/WelfareWnd_LevelReward.h"

#include "features/events/welfare/LevelRewardController.h"
#include "features/events/welfare/WelfareEvents.h"
#include "features/guide/FunctionController.h"
#include "features/remind/RemindController.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/framework/TabPage.h"
#include "ui/rewards/GoalRow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WelfareWnd_LevelReward, WindowBase>();
static const TabPage sPage{"WelfareWnd_LevelReward",
                           "WelfareWnd",
                           1,
                           {.isShown = IsFunctionOpen<ClientBuildingType::Welfare, 2>,
                            .mark = MarkTab<Build_Bubble::Welfare, Build_Child::Subset_1>}};

static LevelRewardController& LevelRewards() { return Game::Get<LevelRewardController>(); }

// Scrolls to the first reward not taken yet.
void WelfareWnd_LevelReward::AfterShow() {
    Listen<WelfareEvents::Levels>(&WelfareWnd_LevelReward::Refresh);
    Refresh();
    const auto& rows = LevelRewardBaseManager::instance().Rows();
    const auto next =
        std::ranges::find_if(rows, [](const auto& row) { return LevelRewards().StateOf(row) != EClaim::Taken; });
    if (next != rows.end()) Find<engine::RecyclingList>("RewardView")->Reveal(static_cast<int>(next - rows.begin()));
}

void WelfareWnd_LevelReward::Refresh() {
    constexpr int kLevel = 233;
    mLevels.Fill(LevelRewardBaseManager::instance().Rows(), &LevelRewardBase::ID,
                 [this](engine::Node* cell, const LevelRewardBase& row) {
                     const EClaim state = LevelRewards().StateOf(row);
                     GoalRow::Show(cell, {.name = CommonHelper::Format(kLevel, row.level),
                                          .state = state,
                                          .reward = row.reward,
                                          .claim = [id = row.ID] { LevelRewards().ReqLevelRewardGet(id); }});
                     SetActive("LvBefore", state == EClaim::NotYet, cell);
                 });
}

}  // namespace VurHotfixRunTime
