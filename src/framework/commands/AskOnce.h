#pragma once
#include "framework/commands/CommandHelper.h"
#include "framework/commands/Requests.h"
#include "framework/events/EventListener.h"

namespace VurHotfixRunTime {

// Keeps a request from going out twice: while its reply is due, asking again does nothing. A refusal is a reply; one
// that never comes is waited for five seconds. It is for what changes nothing that the player owns (a start, a price, a
// vote), and where that very reply counts; a button that spends or claims takes the shorter WaitButton (ui/shared).
//
//   mStart.Until<L2C_ArenaStart>([=] { Game::Get<ArenaUIController>().ReqArenaStart(opponent); });
class AskOnce final : public VurHotfixFramework::EventListener {
public:
    // False when it was not asked, for the last reply is still due.
    template <class Reply>
    bool Until(const std::function<void()>& request) {
        return Ask(static_cast<uint16_t>(Reply::kFirst << 8 | Reply::kSecond), request);
    }
    bool IsWaiting() const;

private:
    bool Ask(uint16_t reply, const std::function<void()>& request);
    void OnRefused(const RefusedEvent& event);

    int mRequest = 0;
    uint16_t mReply = 0;
    int mBefore = 0;  // replies of this kind that had come before
    double mEnd = 0;
};

}  // namespace VurHotfixRunTime
