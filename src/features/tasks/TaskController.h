#pragma once
#include <deque>

#include "features/tasks/TaskMap.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "framework/commands/SendOnce.h"
#include "tables/catalogue/Items.h"

namespace Msg {
struct DailyBox;
struct L2C_TaskList;
struct L2C_TaskUpdate;
}  // namespace Msg

namespace VurHotfixRunTime {

// The player's tasks as the server tells them: the main line, side tasks, item tasks and daily tasks.
class TaskController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- Requests
    void ReqTaskList();
    void ReqTaskPickUp(int taskId);
    void ReqTaskGiveUp(int taskId);
    void ReqTaskMark(int taskId);
    void ReqTaskUpdate(int taskId);  // asks the server to check the task's progress again
    void ReqShowTask();
    void ReqDailyTaskReward();
    void ReqDailyTaskRewardGet(int boxIndex);

    // ---- Handing in tasks (TaskHandIn.cpp): a window shows the reward, and submits the task if the player confirms
    // Begins to hand in a task. Returns false if the bag lacks what the task asks for. TaskDoneEvent tells the success.
    bool ReqTaskSubmit(const TaskInfo& task, bool oldInterface);
    void ReqTaskSubmit(const ::TaskBase& task, bool oldInterface);
    void TaskSubmit(const ::TaskBase* task);
    // Returns whether every request about the task is answered, and tells the player when an answer is late.
    bool CheckReady(int taskId) { return mTaskRequests[taskId].CheckReady(); }
    // Returns the task whose reward is being shown, and forgets it.
    const ::TaskBase* GetTaskBase();
    static std::vector<RewardBase::ItemData> GetReward(const RewardBase& reward);
    // Hands in all finished tasks, one by one.
    void AutoTask();
    bool StartSubmit();
    void ClearAutoTask() { AutoTaskInfos.clear(); }

    // ---- The tasks
    const TaskMap& OtherTasks() const { return OtherTaskInfos; }  // main, side and item tasks, and those on offer
    const TaskMap& DailyTasks() const { return DailyTaskInfos; }
    TaskInfoPtr CurrentTaskInfo() const;
    void SetCurrentTaskInfo(size_t index) { mCurrentTaskInfo = OtherTaskInfos.At(index); }
    TaskInfoPtr GetMissionTaskInfo(size_t index) const { return OtherTaskInfos.At(index); }
    TaskInfoPtr GetDailyTaskInfo(size_t index) const { return DailyTaskInfos.At(index); }
    int AllTaskCount() const { return static_cast<int>(OtherTaskInfos.Count()); }
    int HaveAccessCount() const;
    int DailyTaskCount() const { return static_cast<int>(DailyTaskInfos.Count()); }
    void TaskSort();
    void DailyTaskSort();

    // ---- The main line of tasks
    // Returns whether the main line has passed this task; false until the tasks are known.
    bool Fulfill(int taskId) const;
    bool CheckBattleTask(int battleId) const;
    int Task_BattleId() const;
    bool AsksForLesson() const;  // whether the main task asks for the tutorial dungeon

    void IdleTask();  // lights a red dot if tasks could be picked up

    bool DataState = false;   // the list of tasks was received
    bool CanOperate = false;  // rewards for daily tasks and goals can be taken: not during a run
    float Liveness = 0;
    RecordList<Msg::DailyBox> DailyBoxes;
    bool TimeStarts = false;  // the town was shown: time limits run

private:
    struct Replies;
    void TakeList(const Msg::L2C_TaskList& list);
    void TellNewList();
    void Apply(const std::shared_ptr<Msg::L2C_TaskUpdate>& update);

    using TaskList = std::vector<std::shared_ptr<Msg::TaskData>>;
    static void SetTaskInfo(TaskMap& tasks, const TaskList& list);
    void SetShown(const std::vector<int32_t>& taskIds);
    TaskInfoPtr Replace(TaskMap& tasks, int taskId, const std::shared_ptr<Msg::TaskData>& data);
    TaskInfoPtr Add(TaskMap& tasks, int taskId, const std::shared_ptr<Msg::TaskData>& data);
    TaskInfoPtr Delete(TaskMap& tasks, int taskId);
    void AddTimerTask(bool add, const TaskInfoPtr& task);
    void FulfillTask();
    void DailyAlert();
    void TellDone(const TaskMap& tasks, int taskId);
    bool Check(const ::TaskBase& task);
    // Returns the main task; null if the player has finished the main line.
    TaskInfoPtr MainTask() const;
    void ResetCondition();

    TaskMap OtherTaskInfos, DailyTaskInfos;
    std::vector<TaskInfoPtr> TimerTasks;
    TaskInfoPtr mCurrentTaskInfo;                   // chosen in the task window
    const ::TaskBase* PreprocessingTask = nullptr;  // the task whose submission is unanswered
    int SubmitTaskId = 0;
    int mHandedIn = 0;                      // the task handed in, until the server has taken it
    int mLastMain = 0;                      // the main task handed in last: the next one may come a moment later
    std::map<int, SendOnce> mTaskRequests;  // to pick up, give up or hand in a task, by its id
    std::deque<TaskInfoPtr> AutoTaskInfos;
};

}  // namespace VurHotfixRunTime
