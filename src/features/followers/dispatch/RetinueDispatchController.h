#pragma once
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

struct RetinueDispatchBase;

namespace Msg {
struct ItemData;
struct L2C_RetinueDispatchGetReward;
struct RetinueDispatchTask;
}  // namespace Msg

namespace VurHotfixRunTime {

class RetinueInfo;

// An errand: on offer, under way, or done with its reward waiting.
struct RetinueDispatchData {
    explicit RetinueDispatchData(std::shared_ptr<const Msg::RetinueDispatchTask> task);

    int TaskID() const;
    const std::vector<int64_t>& RetinueList() const;  // the followers on this errand
    int64_t EndTime() const;                          // milliseconds on the server's clock, 0 while it is on offer
    bool Dispatching() const;                         // under way or done
    bool IsDone() const;
    int64_t TimeLeft() const;  // milliseconds, never below 0

    std::shared_ptr<const Msg::RetinueDispatchTask> mTaskData;
    const ::RetinueDispatchBase* TaskBse;  // null if the tables lack the errand
};

// The errands on which the player's followers are sent.
class RetinueDispatchController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    const Dictionary<int, RetinueDispatchData>& GetAllDispatchInfo() const { return mRDInfo; }
    const RetinueDispatchData* GetDispatchInfo(int taskId) const { return mRDInfo.Find(taskId); }
    std::vector<const RetinueInfo*> GetDispatchRetinue() const;  // followers without an errand, the best ones first
    // The RIds of the followers picked for the next errand. Only DispatchTaskWnd adds and removes them.
    std::vector<int64_t>& GetRetinuePreview() { return mRetinuePreview; }

    // The last finished errand's reward; null once its window was closed. Until then its followers are not free.
    std::shared_ptr<const Msg::L2C_RetinueDispatchGetReward> Reward() const { return mReward; }
    void RemoveRetinueDispatch(int taskId);
    void UpdateRetinueRed() const;  // lights the red dot while a reward waits

    void ReqRetinueDispatchTask();
    void ReqRetinueDispatchTaskInfo(int taskId);
    void ReqRetinueDispatch(int taskId);  // sends the picked followers
    void ReqRetinueDispatchChange(int taskId);
    void ReqRetinueDispatchGetReward(int taskId);
    void ReqRetinueDispatchCancel(int taskId);
    void ReqRetinueDispatchDone(int taskId);

private:
    struct Replies;
    using Task = std::shared_ptr<const Msg::RetinueDispatchTask>;
    void Put(const Task& task);
    bool Replace(int taskId, const Task& task);  // puts task in the errand's place; false if there is no such errand
    bool IsOut(int64_t rid) const;

    Dictionary<int, RetinueDispatchData> mRDInfo;
    std::vector<int64_t> mRetinuePreview;
    std::shared_ptr<const Msg::L2C_RetinueDispatchGetReward> mReward;
    SendOnce mSending, mTaking;
    std::map<int, SendOnce> mCalling, mChanging, mHurrying;  // by errand
};

}  // namespace VurHotfixRunTime
