// The windows of tasks, to look at without a server.
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskRewardItemWnd.h"
#include "tables/catalogue/Tasks.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const SampleWindow<TaskRewardItemWnd> sTaskReward{
    [] { Game::Get<TaskController>().ReqTaskSubmit(*TaskBaseManager::instance().Find(105), false); }};

}  // namespace VurHotfixRunTime
