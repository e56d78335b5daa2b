#pragma once
#include "features/tasks/ChapterRewards.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/rewards/GoalRow.h"

namespace VurHotfixRunTime {

class TaskInfo;
namespace TaskEvent {
struct DailyTaskRewardUpdateEvent;
struct TaskUpdateEvent;
}  // namespace TaskEvent

// Shows the daily tasks, with chests for finishing many of them; and the long-term goals: achievements, and the goals
// of each chapter.
class TaskWndActivity final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    enum Page { Daily, Achievements, Chapters, Nightmare };
    void Tag(int page);

    // ---- Daily tasks
    void RefreshDay();
    void RefreshList();
    void RefreshLiveness();
    void RefreshBoxs();
    GoalRow::Goal GoalOf(const TaskInfo& task);
    void OnTaskUpdate(const TaskEvent::TaskUpdateEvent& event);
    void OnDailyRefresh(const TaskEvent::DailyTaskRewardUpdateEvent& event);

    // ---- Achievements and chapters
    void RefreshAchievement();
    void RefreshAchievements();
    template <class Goals>
    void RefreshChapter(ChapterRewards& rewards);

    std::unique_ptr<TagTool> m_Tag;
    Rows mDailys, mAchievements;
    std::map<int, WaitButton> mHandingIn;  // by task: until its reward is shown
    std::vector<engine::Node*> m_ActBoxes, m_ChapterBoxes;
    float m_CellHeight = 0;
    int m_CurrentIndex = -1;  // the page shown
};

}  // namespace VurHotfixRunTime
