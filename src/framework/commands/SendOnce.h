#pragma once
#include "framework/commands/Requests.h"

namespace VurHotfixRunTime {

// Keeps a request from going out twice: while its reply is due, sending again does nothing. A refusal is a reply.
//
//   mStart.SendAwaiting<L2C_ArenaStart>([=] { Game::Get<ArenaUIController>().ReqArenaStart(opponent); });
//
// Use SendOnce where one known reply ends the wait; use WaitButton (ui/shared) where success shows only in what the
// player then owns, as after a sale.
//
// A purchase whose window closes on the press needs a SendOnce in its controller: nothing else shows that it was sent.
// With AtOnce, whoever presses again (no double tap) reads that the answer is on its way; the window stays open:
//
//   SendOnce mBuying{SendOnce::Tells::AtOnce};                                    // in the controller
//   if (Game::Get<StoreController>().ReqStoreBuyWithNum(id, count)) Close();      // in the window
class SendOnce final {
public:
    enum class Tells { WhenLate, AtOnce };
    explicit SendOnce(Tells tells = Tells::WhenLate) : mTells(tells) {}

    // Sends the request; returns false when nothing was sent because the last reply is still due.
    template <class Reply>
    bool SendAwaiting(const std::function<void()>& request) {
        return Send(Requests::kOpcode<Reply>, request);
    }
    bool IsWaiting() const;
    // Returns whether a request may go out. Tells the player when the reply is late (AtOnce: whenever it is still due).
    bool CheckReady() const;

private:
    bool Send(uint16_t reply, const std::function<void()>& request);

    Tells mTells;
    Requests::Wait mWait;
};

}  // namespace VurHotfixRunTime
