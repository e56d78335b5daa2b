#include "ui/rewards/RewardItemWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "protocol/Items.h"
#include "rules/AddTo.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RewardItemWnd, WindowBase>();

// Joins the stacks of the same item, and puts them behind all single pieces.
RewardItemWnd::Items Merged(const RewardItemWnd::ReceivedItems& received) {
    RewardItemWnd::Items singles, stacks;
    for (const auto& one : received) {
        auto item = ItemData::Spawn();
        item->Init(one);
        const bool isStack = item->ItemBase && item->ItemBase->addNum >= 2;
        if (!isStack) {
            singles.push_back(std::move(item));
            continue;
        }
        const auto same = std::find_if(stacks.begin(), stacks.end(),
                                       [&item](const auto& stack) { return stack->ID() == item->ID(); });
        if (same == stacks.end()) {
            stacks.push_back(std::move(item));
            continue;
        }
        AddTo((*same)->Count, item->Count);
    }
    singles.insert(singles.end(), stacks.begin(), stacks.end());
    return singles;
}

}  // namespace

void RewardItemWnd::ShowRewards(const TableItems& items) {
    Items shown;
    for (const auto& one : items) shown.emplace_back(ItemData::Spawn())->Init(one.ItemID, one.Count);
    Game::WindowsMgr().ShowWindow<RewardItemWnd>(shown);
}

void RewardItemWnd::ShowRewards(const ReceivedItems& items) {
    if (items.empty()) return;  // the server sends none when there was nothing to win, or no room
    Game::WindowsMgr().ShowWindow<RewardItemWnd>(Merged(items));
}

// Adds items to the rewards that are still shown; those of a task stay apart.
void RewardItemWnd::InitData(const Items& items) {
    const ::TaskBase* task = Features::GetTaskBase();
    if (task || mRewards.empty() || mRewards.back().task) mRewards.push_back({{}, task});
    Items& shown = mRewards.back().items;
    shown.insert(shown.end(), items.begin(), items.end());
}

void RewardItemWnd::AfterInit() {
    mPages.Use(gameObject());
    mMissionBg = Find("MissionInfo");
    mItemBg = Find("ItemInfo");
    mMissionName = Find<engine::Text>("MissionName");
    RegisterEventClick("RewardBtn", [this] { OnReward(); });
}

void RewardItemWnd::AfterShow() {
    if (mRewards.empty()) return;
    const auto& [items, task] = mRewards.front();
    SetActive(mMissionBg, task != nullptr);
    SetActive(mItemBg, task == nullptr);
    mMissionName->SetText(task ? engine::Format(task->title2, task->name) : "");
    mPages.Show(items);
}

void RewardItemWnd::OnReward() {
    auto rewards = std::exchange(mRewards, {});
    if (const ::TaskBase* task = rewards.empty() ? nullptr : rewards.front().task) Features::TaskSubmit(task);
    Close();
    if (rewards.size() < 2) return;
    rewards.pop_front();
    mRewards = std::move(rewards);
    Game::WindowsMgr().ShowWindow<RewardItemWnd>();
}

void RewardItemWnd::BeforeClose() {
    mRewards.clear();
    mPages.Clear();
}

}  // namespace VurHotfixRunTime
