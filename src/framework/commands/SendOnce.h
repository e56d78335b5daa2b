#pragma once
#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Keeps a request from going out twice: while its reply is due, sending again does nothing. A refusal is a reply.
//
//   mStart.Until<L2C_ArenaStart>([=] { Game::Get<ArenaUIController>().ReqArenaStart(opponent); });
//
// SendOnce is right where one known reply ends the wait; WaitButton (ui/shared) where a success shows only in what the
// player then owns, as that of a sale.
//
// A purchase whose window closes on the press waits here, too, in its controller: nothing else shows that it was sent.
// Whoever presses again, except by a double tap, reads at once that the answer is on its way; his window stays open:
//
//   SendOnce mBuying{SendOnce::Tells::AtOnce};                                    // in the controller
//   if (Game::Get<StoreController>().ReqStoreBuyWithNum(id, count)) Close();      // in the window
class SendOnce final {
public:
    enum class Tells { WhenLate, AtOnce };
    explicit SendOnce(Tells tells = Tells::WhenLate) : mTells(tells) {}

    // False when nothing was sent, for the last reply is still due.
    template <class Reply>
    bool Until(const std::function<void()>& request) {
        return Send(Requests::kOpcode<Reply>, request);
    }
    bool IsWaiting() const;
    // The same for a press: the player reads so, as a rule only when the reply is late.
    bool IsTooSoon() const;

private:
    bool Send(uint16_t reply, const std::function<void()>& request);

    Tells mTells;
    Requests::Wait mWait;
};

}  // namespace VurHotfixRunTime
