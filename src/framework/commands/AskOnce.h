#pragma once
#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Keeps a request from going out twice: while its reply is due, asking again does nothing. A refusal is a reply. It is
// for what changes nothing that the player owns (a start, a price, a vote), and where that very reply counts; a button
// that spends or claims takes WaitButton (ui/shared).
//
//   mStart.Until<L2C_ArenaStart>([=] { Game::Get<ArenaUIController>().ReqArenaStart(opponent); });
class AskOnce final {
public:
    // False when it was not asked, for the last reply is still due.
    template <class Reply>
    bool Until(const std::function<void()>& request) {
        return Ask(Requests::kOpcode<Reply>, request);
    }
    bool IsWaiting() const;
    // The same for a press: when the reply is late, the player reads so.
    bool IsTooSoon() const;

private:
    bool Ask(uint16_t reply, const std::function<void()>& request);

    Requests::Wait mWait;
};

}  // namespace VurHotfixRunTime
