#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "ui/rewards/ClaimCell.h"

namespace Msg {
struct ActIntergralEvent;
struct ActReward;
struct L2C_ActIntergralInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

struct ActIntergralInfoEvent {};  // fired when the activity's goals, points or chests change

// The activity of points: its goals bring points, and points open chests.
class ActIntergralController final : public VurHotfixFramework::ControllerBase {
public:
    enum Group { Recharge = 1, Common = 2 };
    using GoalList = RecordList<Msg::ActIntergralEvent>;

    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    bool OpenState() const { return mActivity.IsOpen(); }
    int Score() const;
    int Kind() const;  // 1: the goals stay the same; 2: they change while the activity lasts; 0: not known yet
    GoalList GetActIntergralEvents(Group group) const;
    std::vector<std::shared_ptr<Msg::ActReward>> Chests() const;
    bool IsReady(Group group) const;
    EClaim StateOf(const Msg::ActReward& chest) const;

    void ReqActIntergralInfo();
    void GetInfoAgain();  // requests the data if the server called it outdated
    void ReqActIntergralGetReward(int chest);
    void ReqActIntergralGetEventReward(int goal);

private:
    struct Replies;
    bool IsReady() const;

    std::shared_ptr<const Msg::L2C_ActIntergralInfo> mInfo;
    bool CanGetInfoAgain = false;
    Activity mActivity{{.ask = [this] { ReqActIntergralInfo(); },
                        .module = Activity::kMidnight,
                        .dot = {{Build_Bubble::Welfare, Build_Child::Subset_4}},
                        .isReady = [this] { return IsReady(); }}};
};

}  // namespace VurHotfixRunTime
