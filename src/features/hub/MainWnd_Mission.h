#pragma once
#include "features/tasks/TaskInfo.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace PveBattleCtrlEvents {
struct SrvNotifyUpdateInstanceInfoEvent;
}
namespace TaskEvent {
struct TaskUpdateEvent;
}

// The player's tasks at the side of the screen. In the town, a row's button leads to the task's goal or hands the task
// in; in a dungeon, the panel stays folded and tells the progress.
class MainWnd_Mission final : public WindowBase {
public:
    // Called when the panel slides in or out, so that the opener can move what lies there.
    using Move = std::function<void(bool shown, float time, float width)>;
    MainWnd_Mission() { SetWindowType(EWindowType::Main); }
    void InitData(bool isMainWnd, Move moveAction = {});

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void OnTasks() { mHasNews = true; }
    void RefreshTask();
    void ShowRow(engine::Node* row, const TaskInfoPtr& task);
    void Go(const TaskInfo& task) const;
    void Slide(bool isShown, float time);
    void OnTaskUpdate(const TaskEvent::TaskUpdateEvent& event);
    void OnRunTask(const PveBattleCtrlEvents::SrvNotifyUpdateInstanceInfoEvent& event);
    void TellAfterFight(int task, std::string tip);

    engine::Node *mRT = nullptr, *mDir = nullptr, *mFinish = nullptr;
    UIGridTool mMissionGridTool;
    WndPlayEffectComponent* mEffects = nullptr;
    float InitialPosX = 0;  // x of the hidden panel
    bool IsMainWnd = false, mIsShow = false, UnFinish = false;
    bool mHasNews = false;  // the tasks have changed since RefreshTask
    Move MoveAction;
    std::map<int, std::string> mTips;  // the latest tip for each task, kept until the fight is over
};

}  // namespace VurHotfixRunTime
