#pragma once
#include "framework/CommandHelper.h"

namespace VurHotfixRunTime {

// Keeps a button that spends something from asking twice: while the reply is due, it does nothing. A refusal is a
// reply; one that never comes is waited for five seconds. A window holds one for each such button:
//
//   mBuy.Until<L2C_StoreBuy>([&] { Game::Get<StoreController>().ReqBuy(id); });
class AskOnce {
public:
    // False when it was not asked, for the last reply is still due.
    template <class Reply>
    bool Until(const std::function<void()>& request) {
        return Ask(static_cast<uint16_t>(Reply::kFirst << 8 | Reply::kSecond), request);
    }
    bool IsWaiting() const;

private:
    bool Ask(uint16_t reply, const std::function<void()>& request);

    uint16_t mReply = 0;
    int mBefore = 0;  // replies of this kind that had come before
    double mEnd = 0;
};

}  // namespace VurHotfixRunTime
