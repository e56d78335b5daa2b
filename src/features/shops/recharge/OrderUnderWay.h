#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// The order that the player is placing. Only one order can be under way, and an offer that was paid is not sold again
// before its goods have come.
class OrderUnderWay {
public:
    using Offer = std::pair<int, int>;  // id and type
    // Returns whether an order blocks this offer. Without an answer in time, the same offer can be ordered again at
    // once. Other offers wait a minute: a late answer names no offer, and would open the first offer's payment.
    bool IsBusy(const Offer& offer) const;
    bool IsAwaited(const Offer& offer) const;

    void Place(const Offer& offer);
    // Notes the number of the order that the server has opened. Returns whether the host may now take the money.
    bool Begin(const std::string& number);
    void OnPaid(const std::string& number);
    void Stop() { mOrder.reset(); }  // drops the order: no money was taken
    // Ends the wait for the goods of a paid offer. The goods name no order; some name the type of their offer.
    void OnDelivered(std::optional<int> type = {});
    void DropUnanswered();  // drops an order without an answer: the connection was lost

private:
    bool IsUnderWay() const;

    struct Order {
        Offer offer;
        std::string number;  // empty while the server is asked
        double until = 0;
    };
    std::optional<Order> mOrder;
    std::map<Offer, double> mAwaited;  // paid offers, and how long to wait for their goods
};

}  // namespace VurHotfixRunTime
