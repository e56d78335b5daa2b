#pragma once
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

// Keeps a request that spends something from going out twice: who taps again before the server has answered is not
// heard. It is free again once what the player owns has changed, when the server has refused it, and after three
// seconds, unless the answer is late (Requests::Wait); at once when nothing was asked.
//
//   mSell.Press([&] { Bags().ReqBagSell(...); });
class WaitButton final : public VurHotfixFramework::EventListener {
public:
    // False when nothing was asked: an answer is awaited, or the request was refused on the way.
    bool Press(const std::function<void()>& request);
    // For a request that is yet to come, after an effect, say.
    void Begin();
    bool IsWaiting() const;
    // The same for a press that asks something first: when the answer is late, the player reads so.
    bool IsTooSoon() const;
    void Free();

private:
    void OnRefused(const RefusedEvent& event);

    Requests::Wait mWait;
};

}  // namespace VurHotfixRunTime
