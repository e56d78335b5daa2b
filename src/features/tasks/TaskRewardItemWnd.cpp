#include "features/tasks/TaskRewardItemWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "features/guide/GuideController.h"
#include "features/tasks/TaskController.h"
#include "features/tasks/TaskEvent.h"
#include "protocol/TaskCommands.h"
#include "tables/catalogue/Tasks.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TaskRewardItemWnd, WindowBase>();

void TaskRewardItemWnd::AfterInit() {
    mMovedObj = Find("GameObject");
    mTaskMask = Find("TaskMask");
    mRewardItemBoxs = ItemBoxes(Find("ItemContent"), Find("Item"));
    engine::Node* board = Find("Bg (1)");
    mMovedWidth = board->Rect()->Size().x;
    mInitialPositionX = mMovedObj->Rect()->AnchoredPosition().x;
    RegisterEventClick("RewardBtn", [this] { OnReward(); });
    RegisterEventClick("Close_Button", [this] { OnLeave(); });
    OnPressOutside(board, [this] {
        if (!mTaskMask->ActiveSelf()) OnLeave();
    });
}

void TaskRewardItemWnd::AfterShow() {
    mIsLeaving = false;
    Listen<TaskEvent::TaskDoneEvent>(&TaskRewardItemWnd::OnDone);
    mTaskBase = Game::Get<TaskController>().GetTaskBase();
    SetActive(mTaskMask, mTaskBase && !mTaskBase->npc.talk.empty());
    SetText("MissionName", mTaskBase ? engine::Format(mTaskBase->title2, mTaskBase->name) : "");
    SetText("MissionDescText", mTaskBase ? mTaskBase->describe : "");
    mRewardItemBoxs.Show(ItemDataList);
    const engine::Vec2 shown{mInitialPositionX - mMovedWidth, mMovedObj->Rect()->AnchoredPosition().y};
    engine::MoveAnchored(mMovedObj, shown, 0.7f).SetEase(engine::Ease::OutExpo).SetRealTime();
}

void TaskRewardItemWnd::OnReward() {
    if (mIsLeaving) return;
    if (!mTaskBase) return DoClose(false);
    mSubmit.SendAwaiting<L2C_RspTaskUpdateCommand>([this] { Game::Get<TaskController>().TaskSubmit(mTaskBase); });
}

// Closes the window, but not while the task's submission is unanswered: the answer brings the reward, and may start a
// guide.
void TaskRewardItemWnd::OnLeave() {
    if (mSubmit.CheckReady()) DoClose(false);
}

// Tells the rewards and closes. After a refusal, as for a full bag, this event does not come and the window stays.
void TaskRewardItemWnd::OnDone(const TaskEvent::TaskDoneEvent& event) {
    if (!mTaskBase || event.TaskID != mTaskBase->id) return;
    TellRewards();
    DoClose(Game::Get<GuideController>().OnEventTaskDone(mTaskBase));
}

void TaskRewardItemWnd::TellRewards() const {
    for (const auto& reward : ItemDataList)
        if (const ItemBase* item = ItemBaseManager::instance().Find(reward.ItemID))
            TipsWnd::ShowTips(engine::Format("{0}X{1}", item->name, reward.Count));
}

void TaskRewardItemWnd::DoClose(bool isContinued) {
    if (std::exchange(mIsLeaving, true)) return;
    const engine::Vec2 hidden{mInitialPositionX, mMovedObj->Rect()->AnchoredPosition().y};
    engine::MoveAnchored(mMovedObj, hidden, 0.5f).SetRealTime().OnComplete([this, isContinued] {
        SetActive(mTaskMask, false);  // the mask would cover the next task's talk
        if (!isContinued || !Game::Get<TaskController>().StartSubmit()) Close();
    });
}

void TaskRewardItemWnd::BeforeClose() {
    Game::Get<TaskController>().ClearAutoTask();
    engine::KillTweens(mMovedObj);
    mTaskBase = nullptr;
    ItemDataList.clear();
    mRewardItemBoxs.Clear();
}

}  // namespace VurHotfixRunTime
