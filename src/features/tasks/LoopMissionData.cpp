#include "features/tasks/LoopMissionData.h"

#include "engine/Tween.h"
#include "engine/ui/Graphic.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "features/tasks/TaskTexts.h"
#include "ui/framework/PointerListener.h"

namespace VurHotfixRunTime {

void LoopMissionData::Find() {
    mSelectBg = Child("SelectBg");
    mAccept = Child("Accept");
    mFinish = Child("Finish");
    mMissionTitleName = Child<engine::Text>("TitleNameText");
    PointerListener::Get(node())->click.Set([this](auto&) { OnClick(); });
}

void LoopMissionData::RefreshData() {
    mTaskInfo = Game::Get<TaskController>().GetMissionTaskInfo(static_cast<size_t>(index));
    if (!mTaskInfo) return;
    mMissionTitleName->SetText(TaskTexts(*mTaskInfo).title);
    mFinish->SetActive(mTaskInfo->mTaskState == TaskState::Fulfil);
    mAccept->SetActive(mTaskInfo->mTaskState == TaskState::Unfinished);
    if (std::exchange(mTaskInfo->mNewtask, false)) {
        Game::EventMgr().Fire(TaskEvent::NewTaskEffectEvent{Child("AcceptRoot")});
        mAccept->SetLocalScale({});
        engine::ScaleTo(mAccept, engine::Vec3::One(), 0.8f).SetRealTime();
    }
    ShowSelected();
    Listen<TaskEvent::TaskClickEvent>(&LoopMissionData::ShowSelected);
}

void LoopMissionData::ShowSelected() {
    mSelectBg->SetActive(mTaskInfo == Game::Get<TaskController>().CurrentTaskInfo());
}

void LoopMissionData::OnClick() {
    if (!mTaskInfo) return;
    Game::Get<TaskController>().SetCurrentTaskInfo(static_cast<size_t>(index));
    Game::EventMgr().Fire(TaskEvent::TaskClickEvent{index, mTaskInfo->TaskId});
}

}  // namespace VurHotfixRunTime
