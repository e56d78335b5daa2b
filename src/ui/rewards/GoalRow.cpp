#include "ui/rewards/GoalRow.h"

#include "engine/ui/Graphic.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

void GoalRow::Show(engine::Node* row, const Goal& goal, const Names& names) {
    if (!row) return;
    const auto write = [row](const char* name, const std::string& words) {
        if (auto* text = row->Find<engine::Text>(name)) text->SetText(words);
    };
    const auto offer = [row](const char* name, bool shown, std::function<void()> press) {
        engine::Node* button = row->Find(name);
        if (!button) return;
        button->SetActive(shown);
        if (press) PointerListener::SetClick(button, std::move(press));
    };
    auto* shown = row->GetOrAdd<GoalRow>();
    write(names.name, goal.name);
    write(names.text, goal.text);
    offer(names.go, goal.state == EClaim::NotYet && goal.go, goal.go);
    offer(names.claim, goal.state == EClaim::Ready, [shown, claim = goal.claim] {
        if (claim) shown->mClaiming.Press(claim);
    });
    offer(names.taken, goal.state == EClaim::Taken, {});

    engine::Node* rewards = row->Find(names.rewards);
    engine::Node* cell = rewards ? rewards->Find("Item") : nullptr;
    if (rewards && !cell) return ClaimCell::Show(rewards, {.reward = goal.reward});
    if (cell && shown->mItems.Count() == 0) shown->mItems = ItemBoxes(rewards, cell);
    shown->mReward = goal.reward;
    shown->ShowRewards();
}

void GoalRow::ShowRewards() {
    const auto* row = mReward ? RewardBaseManager::instance().FindOrLog(mReward) : nullptr;
    mItems.Show(row ? row->CommonItems.data : std::vector<RewardBase::ItemData>());
}

}  // namespace VurHotfixRunTime
