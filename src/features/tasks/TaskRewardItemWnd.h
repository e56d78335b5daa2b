#pragma once
#include "framework/commands/SendOnce.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

struct TaskBase;

namespace VurHotfixRunTime {

namespace TaskEvent {
struct TaskDoneEvent;
}

// Slides in when a task is finished: its title and story, what it brings, and the button that hands it in. After that,
// the window shows the next finished task.
class TaskRewardItemWnd final : public WindowBase {
public:
    using Rewards = std::vector<RewardBase::ItemData>;
    const char* BundleName() const override { return "RewardItemWnd2.0"; }
    void InitData(const Rewards& rewards) { ItemDataList = rewards; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnReward();
    void OnLeave();
    void OnDone(const TaskEvent::TaskDoneEvent& event);
    void TellRewards() const;
    // Slides out. isContinued: then the next finished task may come.
    void DoClose(bool isContinued);

    ItemBoxes mRewardItemBoxs;
    engine::Node *mMovedObj = nullptr, *mTaskMask = nullptr;
    float mInitialPositionX = 0, mMovedWidth = 0;
    bool mIsLeaving = false;
    const ::TaskBase* mTaskBase = nullptr;
    SendOnce mSubmit;
    Rewards ItemDataList;
};

}  // namespace VurHotfixRunTime
