#pragma once
#include "framework/ControllerBase.h"

namespace VurHotfixRunTime {

// The daily sign-in. The server counts the days and says what they bring.
class SignController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Reset() override;

    // ---- The month, as last told
    bool IsSign = false;  // today's reward waits
    int mCurDay = 0;      // and stands at this day of the month's list
    int mDays = 0;        // the days up to here are taken
    int mDayCount = 0;    // in all months

    // Shows the player, once in a run of the game, that a reward waits.
    bool OpenSign();
    bool IsDue() const;

    void ReqSign();
    void ReqSignIn();

private:
    struct Replies;
    bool Open = false;
};

}  // namespace VurHotfixRunTime
