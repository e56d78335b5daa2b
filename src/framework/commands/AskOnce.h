#pragma once
#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Keeps a request from going out twice: while its reply is due, asking again does nothing. A refusal is a reply. It is
// for what changes nothing that the player owns (a start, a price, a vote), and where that very reply counts; a button
// that spends or claims takes WaitButton (ui/shared).
//
//   mStart.Until<L2C_ArenaStart>([=] { Game::Get<ArenaUIController>().ReqArenaStart(opponent); });
//
// Where a window closes on the press, nothing shows that something was asked. Its request waits in the controller, and
// whoever asks again, except by a double tap, reads at once that the answer is on its way; his window stays open:
//
//   AskOnce mBuying{AskOnce::Tells::AtOnce};                                      // in the controller
//   if (Game::Get<StoreController>().ReqStoreBuyWithNum(id, count)) Close();      // in the window
class AskOnce final {
public:
    enum class Tells { WhenLate, AtOnce };
    explicit AskOnce(Tells tells = Tells::WhenLate) : mTells(tells) {}

    // False when it was not asked, for the last reply is still due.
    template <class Reply>
    bool Until(const std::function<void()>& request) {
        return Ask(Requests::kOpcode<Reply>, request);
    }
    bool IsWaiting() const;
    // The same for a press: the player reads so, as a rule only when the reply is late.
    bool IsTooSoon() const;

private:
    bool Ask(uint16_t reply, const std::function<void()>& request);

    Tells mTells;
    Requests::Wait mWait;
    double mAsked = 0;
};

}  // namespace VurHotfixRunTime
