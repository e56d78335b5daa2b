#include "features/tasks/TaskTexts.h"

#include "engine/Format.h"
#include "features/character/CharacterDataController.h"
#include "features/tasks/TaskInfo.h"
#include "framework/Game.h"
#include "protocol/Task.h"
#include "tables/catalogue/Tasks.h"

namespace VurHotfixRunTime {

TaskTexts::TaskTexts(const TaskInfo& task) {
    constexpr int kSecret = 99999;
    const TaskBase* own = task.mTaskBase;
    const TaskBase* row = task.MeetTheGrade ? own : TaskBaseManager::instance().Find(kSecret);
    if (!own || !row) return;
    title = engine::Format(row->title2, row->name);
    name = row->name;
    goal = task.MeetTheGrade
               ? engine::Format(row->goalDescribe, task.mTaskData ? task.mTaskData->CurP : 0, row->num)
               : engine::Format(row->goalDescribe, Game::Get<CharacterDataController>().Level(), own->recommendedLv);
    map = row->title3;
    description = row->describe;
    kind = row->title;
}

}  // namespace VurHotfixRunTime
