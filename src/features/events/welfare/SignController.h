#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The daily sign-in. The server counts the days and names the reward.
class SignController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The sign-ins of this month, as the server last told
    bool IsSign = false;  // whether today's reward waits
    int mCurDay = 0;      // the day of the month's list that has today's reward
    int mDays = 0;        // rewards taken this month
    int mDayCount = 0;    // days signed in during all months

    // Opens the sign-in page if a reward waits, once after each login. Returns whether the page opened.
    bool OpenSign();
    bool IsDue() const;

    void ReqSign();
    void ReqSignIn();

private:
    struct Replies;
    bool Open = false;
};

}  // namespace VurHotfixRunTime
