#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The order that the player is placing. While it is under way there is no second one, and what he has paid for is not
// sold to him again before its goods came.
class OrderUnderWay {
public:
    using Offer = std::pair<int, int>;  // id and type
    // An order that the server has not answered in time may be placed again at once. Any other waits a minute for that
    // answer, which does not say what was ordered and would open the payment of the first one.
    bool IsBusy(const Offer& offer) const;
    bool IsAwaited(const Offer& offer) const;

    void Place(const Offer& offer);
    // The server has opened it, and the host takes the money. False when nobody waits for such an order any more.
    bool Begin(const std::string& number);
    void Paid(const std::string& number);
    void Stop() { mOrder.reset(); }  // no money was taken
    // Goods came. They don't say whose, some at least of which type.
    void Deliver(std::optional<int> type = {});
    void LoseAnswer();  // the connection is gone

private:
    bool IsUnderWay() const;

    struct Order {
        Offer offer;
        std::string number;  // none while the server is asked
        double until = 0;
    };
    std::optional<Order> mOrder;
    std::map<Offer, double> mAwaited;  // and for how long
};

}  // namespace VurHotfixRunTime
