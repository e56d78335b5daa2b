// Sample data for the windows of tasks.
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskRewardItemWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/AchievementCommands.h"
#include "protocol/TaskCommands.h"
#include "tables/catalogue/Chapters.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

using Entries = std::vector<std::shared_ptr<Msg::RewardListItem>>;

// Returns the table's entries: the first can be taken, the second is taken already.
template <class Table>
Entries AllOf(const Table& table) {
    Entries entries;
    for (const auto& row : table.Rows()) {
        entries.push_back(std::make_shared<Msg::RewardListItem>());
        entries.back()->Id = row.id;
        entries.back()->State = entries.size() < 3 ? static_cast<int>(entries.size()) : 0;
    }
    return entries;
}

// Daily tasks of a day that is half done; first achievements and chapters' goals.
const SampleData sGoals{[] {
    ReceiveCommand<L2C_RspDailyTaskListCommand>([](auto& list) {
        for (const int id : {301, 303, 304, 310}) {
            list.DailyTask.push_back(std::make_shared<Msg::TaskData>());
            list.DailyTask.back()->TaskId = id;
            list.DailyTask.back()->State = id == 303 ? 1 : id == 304 ? 2 : 0;
        }
    });
    ReceiveCommand<L2C_RspDailyTaskRewardCommand>([](auto& day) {
        day.CurVal = 60;
        for (const int state : {2, 1, 0, 0}) {
            day.Boxs.push_back(std::make_shared<Msg::DailyBox>());
            day.Boxs.back()->Idx = static_cast<int>(day.Boxs.size()) - 1;
            day.Boxs.back()->State = state;
        }
    });
    ReceiveCommand<L2C_AchievementInfo>([](auto& info) { info.Item = AllOf(AchievementEventManager::instance()); });
    ReceiveCommand<L2C_ChapterRewardInfo>([](auto& info) {
        info.ChapterItem = AllOf(ChapterRewardBaseManager::instance());
        info.ChapterBox = AllOf(ChapterBaseManager::instance());
    });
}};

const SampleWindow<TaskRewardItemWnd> sTaskReward{
    [] { Game::Get<TaskController>().ReqTaskSubmit(*TaskBaseManager::instance().Find(105), false); }};

}  // namespace

}  // namespace VurHotfixRunTime
