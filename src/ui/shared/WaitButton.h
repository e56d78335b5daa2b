#pragma once
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

// Keeps a request that spends something from going out twice: further presses are ignored until the server has
// answered. The button is free again once the request is answered and what the player owns has changed, in either
// order; when the server has refused; or after three seconds, unless the answer is late (Requests::Wait). When nothing
// was sent, the button is free at once.
//
//   mSell.Press([&] { Bags().ReqBagSell(...); });
class WaitButton final : public VurHotfixFramework::EventListener {
public:
    // Sends a request; returns false when nothing was sent: an answer is awaited, or the player was refused on the way.
    bool Press(const std::function<void()>& request);
    // Starts the wait for a request that is sent right after this call.
    void Begin();
    bool IsWaiting() const;
    // Returns whether the button may be pressed, and tells the player when the answer is late. For a press that asks a
    // question first.
    bool CheckReady() const;
    void Free();

private:
    void OnOwned();
    void OnAnswered();
    void OnRefused(const RefusedEvent& event);

    Requests::Wait mWait;
    bool mHasChanged = false;  // true when what the player owns has changed since the press
};

}  // namespace VurHotfixRunTime
