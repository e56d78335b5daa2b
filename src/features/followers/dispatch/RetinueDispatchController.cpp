#include "features/followers/dispatch/RetinueDispatchController.h"

#include "clock/HeartBeatController.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/dispatch/DispatchMessageWnd.h"
#include "features/followers/dispatch/DispatchfinishWnd.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/Retinue.h"
#include "protocol/RetinueDispatchCommands.h"
#include "tables/catalogue/Followers.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

using namespace RetinueEvent;

namespace {

constexpr int kModule = 18;  // row of ModuleBase: the hours of new errands

const AtLogin<L2C_RetinueDispatchTask, &RetinueDispatchController::ReqRetinueDispatchTask> sAtLogin{28};

template <class Command>
void Send(int taskId) {
    SendCommand<Command>([taskId](auto& request) { request.TId = taskId; });
}

}  // namespace

// ---- One errand

RetinueDispatchData::RetinueDispatchData(std::shared_ptr<const Msg::RetinueDispatchTask> task)
    : mTaskData(std::move(task)), TaskBse(RetinueDispatchBaseManager::instance().Find(mTaskData->TId)) {}

int RetinueDispatchData::TaskID() const { return mTaskData->TId; }
const std::vector<int64_t>& RetinueDispatchData::RetinueList() const { return mTaskData->RId; }
int64_t RetinueDispatchData::EndTime() const { return mTaskData->EndTime; }
bool RetinueDispatchData::Dispatching() const { return mTaskData->EndTime > 0 || mTaskData->StartTime > 0; }
bool RetinueDispatchData::IsDone() const { return Dispatching() && TimeLeft() == 0; }
int64_t RetinueDispatchData::TimeLeft() const {
    return std::max<int64_t>(EndTime() - HeartBeatController::MSecond(), 0);
}

// ---- The server's replies

struct RetinueDispatchController::Replies {
    static inline const Handlers sAll{
        On<L2C_RetinueDispatchTask>{[](RetinueDispatchController& me, const auto& reply) {
            me.mRDInfo.Clear();
            for (const auto& task : reply.Task)
                if (!me.GetDispatchInfo(task->TId)) me.Put(task);
            me.UpdateRetinueRed();
            Game::EventMgr().Fire(DispatchTaskEvent{});
        }},
        On<L2C_RetinueDispatchTaskInfo>{[](RetinueDispatchController&, const auto& reply) {
            Game::WindowsMgr().ShowWindow<DispatchMessageWnd>(reply.Info);
        }},
        On<L2C_RetinueDispatch>{[](RetinueDispatchController& me, const auto& reply) {
            if (!reply.Task || !me.GetDispatchInfo(reply.Task->TId)) return;
            me.Put(reply.Task);
            Game::EventMgr().Fire(DispatchEvent{reply.Task->TId});
        }},
        On<L2C_RetinueDispatchChange>{[](RetinueDispatchController& me, const auto& reply) {
            if (reply.Task && me.Replace(reply.TId, reply.Task))
                Game::EventMgr().Fire(DispatchChangeEvent{reply.Task->TId});
        }},
        On<L2C_RetinueDispatchGetReward>{
            [](RetinueDispatchController& me, const std::shared_ptr<Msg::L2C_RetinueDispatchGetReward>& reply) {
                me.mReward = reply;
                if (reply->Task && !me.GetDispatchInfo(reply->Task->TId)) me.Put(reply->Task);
                Game::WindowsMgr().ShowWindow<DispatchfinishWnd>();
                me.UpdateRetinueRed();
            }},
        On<L2C_RetinueDispatchCancel>{[](RetinueDispatchController& me, const auto& reply) {
            if (!reply.Task || !me.GetDispatchInfo(reply.Task->TId)) return;
            me.Put(reply.Task);
            Game::EventMgr().Fire(DispatchCancelEvent{reply.Task->TId});
        }},
    };
};

void RetinueDispatchController::Init() {
    ControllerBase::Init();
    Game::Get<HeartBeatController>().AddHandle(kModule,
                                               [] { Game::Get<RetinueDispatchController>().ReqRetinueDispatchTask(); });
    UpdateRetinueRed();
}

void RetinueDispatchController::Reset() {
    ControllerBase::Reset();
    mRDInfo.Clear();
    mRetinuePreview.clear();
    mReward = nullptr;
}

void RetinueDispatchController::Put(const Task& task) {
    mRDInfo.Set(task->TId, RetinueDispatchData(task));
    if (task->EndTime > HeartBeatController::MSecond())
        Game::Get<HeartBeatController>().AddHandle(task->EndTime,
                                                   [] { Game::Get<RetinueDispatchController>().UpdateRetinueRed(); });
}

bool RetinueDispatchController::Replace(int taskId, const Task& task) {
    if (!GetDispatchInfo(taskId)) return false;
    Dictionary<int, RetinueDispatchData> errands;
    for (const auto& [id, errand] : mRDInfo) {
        if (id == taskId)
            errands.Set(task->TId, RetinueDispatchData(task));
        else
            errands.Add(id, errand);
    }
    mRDInfo = std::move(errands);
    return true;
}

// Removes a finished errand. The one that is offered in its place may have the same id and is then kept.
void RetinueDispatchController::RemoveRetinueDispatch(int taskId) {
    const RetinueDispatchData* done = GetDispatchInfo(taskId);
    if (done && done->Dispatching()) {
        const Task next = mReward ? mReward->Task : nullptr;
        if (next && next->TId == taskId && next->EndTime == 0)
            Put(next);
        else
            mRDInfo.Remove(taskId);
    }
    mReward = nullptr;
    UpdateRetinueRed();
    Game::EventMgr().Fire(DispatchTaskEvent{});
}

void RetinueDispatchController::UpdateRetinueRed() const {
    const bool waits = std::ranges::any_of(
        mRDInfo, [](const auto& errand) { return errand.second.EndTime() > 0 && errand.second.IsDone(); });
    Game::Get<RemindController>().SetSign(waits, Build_Bubble::RetinueDispatch, Build_Child::Subset_0);
}

bool RetinueDispatchController::IsOut(int64_t rid) const {
    return std::ranges::any_of(
        mRDInfo, [rid](const auto& errand) { return std::ranges::count(errand.second.RetinueList(), rid) > 0; });
}

std::vector<const RetinueInfo*> RetinueDispatchController::GetDispatchRetinue() const {
    std::vector<const RetinueInfo*> followers = Game::Get<RetinueController>().SortRoster();
    std::erase_if(followers,
                  [this](const RetinueInfo* follower) { return !follower->UnHave() || IsOut(follower->RId()); });
    return followers;
}

// ---- Requests to the server

void RetinueDispatchController::ReqRetinueDispatchTask() { SendCommand<C2L_RetinueDispatchTask>(); }
void RetinueDispatchController::ReqRetinueDispatchTaskInfo(int taskId) { Send<C2L_RetinueDispatchTaskInfo>(taskId); }
void RetinueDispatchController::ReqRetinueDispatchChange(int taskId) {
    mChanging[taskId].SendAwaiting<L2C_RetinueDispatchChange>([=] { Send<C2L_RetinueDispatchChange>(taskId); });
}
void RetinueDispatchController::ReqRetinueDispatchGetReward(int taskId) {
    mTaking.SendAwaiting<L2C_RetinueDispatchGetReward>([=] { Send<C2L_RetinueDispatchGetReward>(taskId); });
}
void RetinueDispatchController::ReqRetinueDispatchCancel(int taskId) {
    mCalling[taskId].SendAwaiting<L2C_RetinueDispatchCancel>([=] { Send<C2L_RetinueDispatchCancel>(taskId); });
}
// Pays to end the errand now, and requests the list of errands: the server sends no other answer.
void RetinueDispatchController::ReqRetinueDispatchDone(int taskId) {
    SendOnce& hurrying = mHurrying[taskId];
    if (!hurrying.CheckReady()) return;
    Send<C2L_RetinueDispatchDone>(taskId);
    hurrying.SendAwaiting<L2C_RetinueDispatchTask>([this] { ReqRetinueDispatchTask(); });
}

void RetinueDispatchController::ReqRetinueDispatch(int taskId) {
    if (mRetinuePreview.empty()) return;
    mSending.SendAwaiting<L2C_RetinueDispatch>([&] {
        SendCommand<C2L_RetinueDispatch>([&](auto& request) {
            request.TId = taskId;
            request.RId = mRetinuePreview;
        });
    });
}

}  // namespace VurHotfixRunTime
