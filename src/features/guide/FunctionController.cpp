#include "features/guide/FunctionController.h"

#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/FirstVisit.h"
#include "features/remind/RemindEvent.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "framework/Game.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"
#include "ui/shared/Checks.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {
const Provides sIsLocked(Features::IsLocked, [](ClientBuildingType type, int index) {
    return !Game::Get<FunctionController>().GetFunctionOpen(type, index);
});
}  // namespace

void FunctionController::Init() {
    ControllerBase::Init();
    Listen<CharacterDataCtrlEvents::LevelChangedEvent>(&FunctionController::TellNewlyOpen);
    Listen<TaskEvent::TaskDoneEvent>(&FunctionController::OnTaskDone);
}

void FunctionController::Reset() {
    ControllerBase::Reset();
    mFunctionBase.clear();
    mFunctionLvBase.clear();
    mLvCorrelation.clear();
    mNotice.clear();
    mIsRead = mEliminateState = false;
}

void FunctionController::GetFunction() {
    if (std::exchange(mIsRead, true)) return;
    for (const FunctionBase& row : FunctionBaseManager::instance().Rows()) {
        if (!mFunctionBase.try_emplace({row.functionId, row.childId}, &row).second) {
            Logger::LogErrorFormat("FunctionBase {0}: feature {1} part {2} stands there already", row.id,
                                   row.functionId, row.childId);
            continue;
        }
        if (row.unlockNotice == 1 && !IsOpen(row)) mLvCorrelation.push_back(&row);
        if (row.notice == 1) mFunctionLvBase[row.limit].push_back(&row);
    }
}

bool FunctionController::IsOpen(const FunctionBase& row) {
    return Game::Get<CharacterDataController>().Level() >= row.limit && Game::Get<TaskController>().Fulfill(row.taskId);
}

bool FunctionController::GetFunctionOpen(ClientBuildingType type, int index) {
    GetFunction();
    const auto found = mFunctionBase.find({static_cast<int>(type), index});
    return found == mFunctionBase.end() || IsOpen(*found->second);
}

bool FunctionController::GetFunctionOpen(int baseID) {
    const FunctionBase* row = FunctionBaseManager::instance().Find(baseID);
    return row && GetFunctionOpen(static_cast<ClientBuildingType>(row->functionId), row->childId);
}

std::string FunctionController::GetFunctionOpenText(ClientBuildingType type, int index) {
    if (GetFunctionOpen(type, index)) return CommonHelper::GetTranslate(208);
    const FunctionBase& row = *mFunctionBase.at({static_cast<int>(type), index});
    const TaskBase* task = TaskBaseManager::instance().Find(row.taskId);
    return CommonHelper::Format(13521, row.limit, task ? task->name : "");
}

const FunctionController::Rows& FunctionController::GetNotice() {
    GetFunction();
    if (!std::exchange(mEliminateState, true)) TakeNewlyOpen();
    mNotice.clear();
    const int level = Game::Get<CharacterDataController>().Level();
    for (const auto& [limit, rows] : mFunctionLvBase) {
        for (const FunctionBase* row : rows)
            if (limit > level || !IsOpen(*row)) mNotice.push_back(row);
        if (limit > level) break;  // announces only the next level that unlocks a feature
    }
    std::stable_sort(mNotice.begin(), mNotice.end(), [](const FunctionBase* a, const FunctionBase* b) {
        return std::pair(a->limit, a->firstShow) < std::pair(b->limit, b->firstShow);
    });
    return mNotice;
}

void FunctionController::OnTaskDone(const TaskEvent::TaskDoneEvent& event) {
    const TaskBase* task = TaskBaseManager::instance().Find(event.TaskID);
    if (task && task->tag == static_cast<int>(TaskType::MainTask)) TellNewlyOpen();
}

void FunctionController::TellNewlyOpen() {
    const Rows opened = TakeNewlyOpen();
    for (auto row = opened.rbegin(); row != opened.rend(); ++row)
        Game::EventMgr().FireNow(RemindEvent::FirstTimeOpenEvent{
            FirstVisit::ReminderOf(static_cast<ClientBuildingType>((*row)->functionId))});
}

FunctionController::Rows FunctionController::TakeNewlyOpen() {
    Rows opened;
    std::ranges::copy_if(mLvCorrelation, std::back_inserter(opened), [](const auto* row) { return IsOpen(*row); });
    std::erase_if(mLvCorrelation, [&](const auto* row) { return std::ranges::count(opened, row); });
    return opened;
}

}  // namespace VurHotfixRunTime
