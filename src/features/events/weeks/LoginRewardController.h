#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct L2C_LoginRewardInfo;
}

namespace VurHotfixRunTime {

// The day's gift was taken.
struct LoginGiftEvent {};

// A gift for every day of login, along a week of seven.
class LoginRewardController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    const Msg::L2C_LoginRewardInfo* LoginRewardInfo() const { return mInfo.get(); }  // none until it is told
    bool HadGet() const;                                                             // today's gift is taken

    // Asks for the week if it is not known yet; with the reset flag the player wants to see it.
    void ReqLoginRewardInfo(bool reset);
    // Shows it, once, when the player is in the town and today's gift waits. Tells whether it did.
    bool Greet();
    bool IsDue() const;  // or not known yet
    void ReqLoginRewardGet();

private:
    struct Replies;

    std::shared_ptr<const Msg::L2C_LoginRewardInfo> mInfo;
    bool PopupState = false;  // it was shown, or there is no need to
    bool mIsAsked = false;    // the player waits for it
};

}  // namespace VurHotfixRunTime
