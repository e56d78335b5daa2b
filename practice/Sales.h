#pragma once
#include "practice/Goods.h"
#include "tables/TableManager.h"

namespace Msg {
struct C2L_RechargeGet;
}

namespace practice {

class Server;

// Things that are sold for real money, by the number of their kind in the tables ("rType"). A feature says beside its
// answers how many yuan its offers cost, and delivers them:
//
//   const Sells sPass(8, PriceIn<RechargeSeasonPass>, [](Player& player, int pass, int) {
//       player.State<Msg::L2C_SeasonPassInfo>().RechargeState = pass;
//       return GiveReward(player, kWelcome);
//   });
//
// Between price and delivery, one more function may say whether an offer can be bought; without it all can.
struct Sells {
    using Price = std::function<int(int offer)>;
    using Condition = std::function<bool(Player&, int offer)>;
    using Deliver = std::function<Received(Player&, int offer, int count)>;
    struct Kind {
        Price price;
        Condition mayBuy;
        Deliver deliver;
        Condition isOwned = {};
    };
    Sells(int type, Price price, Deliver deliver) : Sells(type, std::move(price), {}, std::move(deliver)) {}
    Sells(int type, Price price, Condition mayBuy, Deliver deliver) {
        All()[type] = {std::move(price), std::move(mayBuy), std::move(deliver)};
    }
    static std::map<int, Kind>& All() {
        static std::map<int, Kind> kinds;
        return kinds;
    }
};

// Things that a player can own only once: `isOwned` says whether he has one. Then no more are sold to him, and a
// payment that was still on its way brings the price in gold.
struct SellsOnce : Sells {
    SellsOnce(int type, Price price, const Condition& isOwned, Deliver deliver)
        : Sells(type, std::move(price), std::not_fn(isOwned), std::move(deliver)) {
        All()[type].isOwned = isOwned;
    }
};

// Reads an offer's price from its label: "6元".
template <class Row>
int PriceIn(int offer) {
    const auto* row = QX_Table::TableManager<Row>::instance().Find(offer);
    return row ? std::atoi(row->price.c_str()) : 0;
}

// Says which of the player's cards are active: monthly, weekly, second monthly, for ever.
std::array<bool, 4> ActiveCards(Player& player);

// Counts a payment for what it brings besides its goods: coupons, the gift for the first payment, a week's rewards.
void CountPayment(Player& player, const Msg::C2L_RechargeGet& order);

// Pays an order, as a bank would. Returns how it went, in a word for the host: "paid", "refused", or "lost" when the
// shop was not told. "server pay:refused", "pay:lost" and "pay:late" decide it for the next payment.
std::string TakePayment(Server& server, const std::string& order);

}  // namespace practice
