#pragma once
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

// Keeps a request that spends something from going out twice: who taps again before the server has answered is not
// heard. It is free again once what the player owns has changed, after a refusal, and after three seconds in any case.
//
//   if (mSell.Press()) Bags().ReqBagSell(...);
class WaitButton final : public VurHotfixFramework::EventListener {
public:
    // False while an answer is awaited.
    bool Press();
    bool IsWaiting() const;
    void Free();

    // By whoever tells the player of refusals.
    static void OnRefusal() { ++sRefusals; }

private:
    static inline int sRefusals = 0;
    int mRefusals = 0;  // before the request
    double mUntil = 0;
};

}  // namespace VurHotfixRunTime
