#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Something that costs real money: a row of the table that lists it, and the number of its kind ("rType").
struct PaidOffer {
    int id = 0, type = 0;

    // Set for an offer that may be bought several at once: the player is asked how many.
    struct Batch {
        std::string title, icon;
        int price = 0;  // price of one piece
    };
    std::optional<Batch> batch = {};
};

// Returns the batch of a row whose "isBatch" says that several may be bought at once, else nothing.
template <class Row>
std::optional<PaidOffer::Batch> BatchOf(const Row& row, const std::string& icon) {
    if (!row.isBatch) return std::nullopt;
    return PaidOffer::Batch{row.title, icon, row.Realprice};
}

// All that a pay button does:
//
//   RegisterEventClick("Button_Buy", [&row] { Pay({row.id, row.rType}); });
//
// The server opens the order, the platform takes the money, and the goods come by notice: RechargeTipsWnd shows them.
// RechargeController::RequestAgain then renews the offers that change when they are bought.
//
// While an order is under way, a second press only says so. A paid offer is not sold again before its goods have come.
// An offer that can be owned only once should have no button once the player owns it.
void Pay(const PaidOffer& offer);

}  // namespace VurHotfixRunTime
