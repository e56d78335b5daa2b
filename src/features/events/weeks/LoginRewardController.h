#pragma once
#include "framework/ControllerBase.h"

namespace Msg {
struct L2C_LoginRewardInfo;
}

namespace VurHotfixRunTime {

// Fired when the player has taken the day's gift.
struct LoginGiftEvent {};

// Gifts for logging in: one a day, in weeks of seven gifts.
class LoginRewardController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    const Msg::L2C_LoginRewardInfo* LoginRewardInfo() const { return mInfo.get(); }  // null until the server answers
    bool HadGet() const;                                                             // whether today's gift is taken

    // Requests the week's gifts if they are not known yet. With `reset`, their window opens once they are known.
    void ReqLoginRewardInfo(bool reset);
    // Opens the window of the week's gifts, once, if the player is in the town. Returns whether the window opened.
    bool OpenGifts();
    bool IsDue() const;  // whether the gifts' window still has to open by itself
    void ReqLoginRewardGet();

private:
    struct Replies;

    std::shared_ptr<const Msg::L2C_LoginRewardInfo> mInfo;
    bool PopupState = false;  // the gifts' window was shown, or need not be
    bool mIsAsked = false;    // the player pressed the button and waits for the window
};

}  // namespace VurHotfixRunTime
