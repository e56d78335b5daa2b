#pragma once
#include "features/tasks/TaskInfo.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace engine {
class RecyclingList;
}

namespace VurHotfixRunTime {

namespace TaskEvent {
struct NewTaskEffectEvent;
struct TaskUpdateEvent;
}  // namespace TaskEvent
class WndPlayEffectComponent;

// The list of the player's tasks and those on offer, with the details of the chosen one.
class TaskWndPlot final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void ShowInfo();
    void ShowRewards();
    void ShowButtons();
    void OnGiveUp();
    void OnReward();
    void OnGoto();
    void OnTaskUpdate(const TaskEvent::TaskUpdateEvent& event);
    void OnNewTask(const TaskEvent::NewTaskEffectEvent& event);

    engine::RecyclingList* mMissionView = nullptr;
    engine::Node* mMissionInfo = nullptr;
    ItemBoxes mRewardItemBoxs;
    WndPlayEffectComponent* mEffects = nullptr;
    TaskInfoPtr mTaskInfo;  // the task whose details are shown
    int mGivenUp = 0;       // the task that the player wants to give up
};

}  // namespace VurHotfixRunTime
