#pragma once
#include "practice/Goods.h"

namespace Msg {
struct C2L_RechargeGet;
}

namespace practice {

class Server;

// What is sold for real money, by the number of its kind in the tables ("rType"). A feature says beside its answers
// what its offers bring:
//
//   const Sells sPass(8, [](Player& player, int pass, int) {
//       player.State<Msg::L2C_SeasonPassInfo>().RechargeState = pass;
//       return GiveReward(player, kWelcome);
//   });
//
// One more function before it says what may be bought; without it everything may.
struct Sells {
    using MayBuy = std::function<bool(Player&, int offer)>;
    using Deliver = std::function<Received(Player&, int offer, int count)>;
    struct Kind {
        MayBuy mayBuy;
        Deliver deliver;
    };
    Sells(int type, Deliver deliver) : Sells(type, {}, std::move(deliver)) {}
    Sells(int type, MayBuy mayBuy, Deliver deliver) { All()[type] = {std::move(mayBuy), std::move(deliver)}; }
    static std::map<int, Kind>& All() {
        static std::map<int, Kind> kinds;
        return kinds;
    }
};

// What the whole of the player's payments brings: the gift for the first, the rewards of a week.
void CountPayment(Player& player, const Msg::C2L_RechargeGet& order);

// The bank pays an order. Says how it went, in a word for the host: "paid", "refused", or "lost" when the shop was not
// told. "server pay:refused", "pay:lost" and "pay:late" decide it for the next payment.
std::string TakePayment(Server& server, const std::string& order);

}  // namespace practice
