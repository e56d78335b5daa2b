#pragma once
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

// Keeps a request that spends something from going out twice: who taps again before the server has answered is not
// heard. It is free again once what the player owns has changed, when the server has refused it, and after three
// seconds in any case.
//
//   if (mSell.Press()) Bags().ReqBagSell(...);
class WaitButton final : public VurHotfixFramework::EventListener {
public:
    // False while an answer is awaited.
    bool Press();
    bool IsWaiting() const;
    void Free();

private:
    void OnRefused(const RefusedEvent& event);

    int mRequest = 0;  // the one that followed
    double mUntil = 0;
};

}  // namespace VurHotfixRunTime
