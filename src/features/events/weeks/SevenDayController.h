#pragma once
#include "framework/ControllerBase.h"
#include "framework/Records.h"

struct SevenDayBase;
struct SevenDayRewardBase;

namespace Msg {
struct DayRewardInfo;
struct DayTaskInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

enum class EClaim;

// The first seven days: each brings tasks, and a gift for doing them.
class SevenDayController final : public VurHotfixFramework::ControllerBase {
public:
    struct Changed {};  // fired when a day, a task or IsSevenDay() changes

    void Reset() override;

    bool IsSevenDay() const { return mIsOpen; }
    int PresentDay() const { return static_cast<int>(mDays.size()); }  // number of days that have begun

    EClaim StateOf(const ::SevenDayRewardBase& day) const;
    EClaim StateOf(const ::SevenDayBase& task) const;
    std::shared_ptr<const Msg::DayRewardInfo> InfoOf(const ::SevenDayRewardBase& day) const;  // null before this day
    std::shared_ptr<const Msg::DayTaskInfo> InfoOf(const ::SevenDayBase& task) const;         // null before its day
    // Returns whether the day's gift or the reward of one of its tasks can be claimed.
    bool HasReward(const ::SevenDayRewardBase& day) const;

    void ReqSevenDayInfo();
    void ReqSevenDayTaskGet(int task);
    void ReqSevenDayGet(int day);

private:
    struct Replies;
    void Change();

    RecordList<Msg::DayRewardInfo> mDays;
    RecordList<Msg::DayTaskInfo> mTasks;
    bool mIsOpen = false;
};

}  // namespace VurHotfixRunTime
