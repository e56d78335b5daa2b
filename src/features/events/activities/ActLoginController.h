#pragma once
#include "features/events/Activity.h"
#include "framework/ControllerBase.h"
#include "framework/Records.h"
#include "ui/rewards/ClaimCell.h"

namespace Msg {
struct ActLoginState;
}

namespace VurHotfixRunTime {

struct ActLoginInfoEvent {};  // fired when the state of the activity's days changes

// The login activity: rewards for logging in on a number of days.
class ActLoginController final : public VurHotfixFramework::ControllerBase {
public:
    void Reset() override;

    const Activity& GetActivity() const { return mActivity; }
    bool OpenState() const { return mActivity.IsOpen(); }
    EClaim StateOf(int day) const;
    bool CheckSign() const;  // whether a day's reward can be claimed

    void ReqActLoginInfo();
    void ReqActLoginGet(int day);

private:
    struct Replies;

    RecordList<Msg::ActLoginState> mDays;
    Activity mActivity{{.ask = [this] { ReqActLoginInfo(); },
                        .module = 32,
                        .dot = {{Build_Bubble::Welfare, Build_Child::Subset_10}},
                        .isReady = [this] { return CheckSign(); }}};
};

}  // namespace VurHotfixRunTime
