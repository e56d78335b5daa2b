#include "ui/rewards/RewardItemWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "protocol/Items.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/TaskDoneEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RewardItemWnd, WindowBase>();

// Stacks of the same item become one, behind all single pieces.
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
        if (same == stacks.end())
            stacks.push_back(std::move(item));
        else
            (*same)->Count += item->Count;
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
    Game::WindowsMgr().ShowWindow<RewardItemWnd>(Merged(items));
}

void RewardItemWnd::InitData(const Items& items) {
    if (mTaskBase || IsLoading()) {  // what came before has not been seen yet
        mWaiting.push_back(items);
        return;
    }
    mRewardItemDatas = items;
    mWaiting.clear();
}

void RewardItemWnd::AfterInit() {
    mPages.Use(gameObject());
    mMissionBg = Find("MissionInfo");
    mItemBg = Find("ItemInfo");
    mMissionName = Find<engine::Text>("MissionName");
    RegisterEventClick("RewardBtn", [this] { OnReward(); });
}

void RewardItemWnd::AfterShow() {
    if (mTaskBase) return;  // it stays until the player hands it in
    mTaskBase = Features::GetTaskBase();
    SetActive(mMissionBg, mTaskBase != nullptr);
    SetActive(mItemBg, mTaskBase == nullptr);
    mMissionName->SetText(mTaskBase ? engine::Format(mTaskBase->title2, mTaskBase->name) : "");
    mPages.Show(mRewardItemDatas);
}

void RewardItemWnd::OnReward() {
    if (mTaskBase) {
        Features::TaskSubmit(mTaskBase);
        Game::EventMgr().Fire(TaskEvent::TaskDoneEvent{mTaskBase->id});
    }
    auto waiting = std::exchange(mWaiting, {});
    Close();
    if (waiting.empty()) return;
    Game::WindowsMgr().ShowWindow<RewardItemWnd>(waiting.front());
    waiting.erase(waiting.begin());
    mWaiting = std::move(waiting);
}

void RewardItemWnd::BeforeClose() {
    mTaskBase = nullptr;
    mWaiting.clear();
    mRewardItemDatas.clear();
    mPages.Clear();
}

}  // namespace VurHotfixRunTime
