#include "ui/shared/RewardItemWnd.h"

#include "engine/ui/Graphic.h"
#include "engine/world/Animator.h"
#include "framework/Registry.h"
#include "protocol/Items.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/TaskDoneEvent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<RewardItemWnd, WindowBase>();

constexpr const char* kAppear = "E_ui_gxhdwp_CPvur_vdk_001";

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
    mRewardItemBoxs = ItemBoxes(Find("ItemContent"), Find("Item"));
    mMissionBg = Find("MissionInfo");
    mItemBg = Find("ItemInfo");
    mMissionName = Find<engine::Text>("MissionName");
    mLeftBtn = Find("LeftBtn");
    mRightBtn = Find("RightBtn");
    RegisterEventClick("RewardBtn", [this] { OnReward(); });
    RegisterEventClick(mLeftBtn, [this] { ShowPage(mNowPage - 1); });
    RegisterEventClick(mRightBtn, [this] { ShowPage(mNowPage + 1); });
}

void RewardItemWnd::AfterShow() {
    if (mTaskBase) return;  // it stays until the player hands it in
    mTaskBase = Features::GetTaskBase();
    SetActive(mMissionBg, mTaskBase != nullptr);
    SetActive(mItemBg, mTaskBase == nullptr);
    mMissionName->SetText(mTaskBase ? engine::Format(mTaskBase->title2, mTaskBase->name) : "");
    ShowPage(1);
}

int RewardItemWnd::PageNum() const { return (static_cast<int>(mRewardItemDatas.size()) + kPageSize - 1) / kPageSize; }

void RewardItemWnd::ShowPage(int page) {
    if (page < 1 || page > std::max(PageNum(), 1)) return;
    mNowPage = page;
    SetActive(mLeftBtn, page > 1);
    SetActive(mRightBtn, page < PageNum());
    const size_t first = static_cast<size_t>(kPageSize * (page - 1));
    const size_t last = std::min(first + kPageSize, mRewardItemDatas.size());
    mRewardItemBoxs.Show(std::span(mRewardItemDatas).subspan(first, last - first));
    for (int index = 0; index < mRewardItemBoxs.Count(); ++index)
        if (auto* animator = mRewardItemBoxs.Get(index)->ItemGo->Get<engine::Animator>()) animator->Play(kAppear);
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
    mRewardItemBoxs.Clear();
    for (auto& item : mRewardItemDatas) ItemData::Unspawn(item);
    mRewardItemDatas.clear();
}

}  // namespace VurHotfixRunTime
