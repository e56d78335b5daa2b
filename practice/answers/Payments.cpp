// Module 33: orders for real money, of which this server takes none.
#include <fmt/format.h>

#include "practice/Answer.h"
#include "practice/Mails.h"
#include "practice/Orders.h"
#include "practice/Sales.h"
#include "practice/Server.h"
#include "protocol/RechargeCommands.h"

namespace practice {

namespace {

using namespace std::chrono_literals;

// States of a player's order, kept in the order's Token.
const std::string kPaid = "paid", kLost = "lost", kDelivered = "delivered";

std::string sNextPayment;
const Order sPayment("pay", [](Player&, const std::string& how) { sNextPayment = how; });

struct Placed {
    long long player = 0;
    int number = 0;

    explicit Placed(const std::string& name) { std::sscanf(name.c_str(), "%lld-%d", &player, &number); }
};

const On<C2L_RechargeGet, L2C_RechargeGet> sPlace([](Player& player, const Msg::C2L_RechargeGet& request, auto& reply) {
    constexpr uint32_t kMost = 9999;
    const auto kind = Sells::All().find(request.RechargeType);
    if (kind == Sells::All().end() || request.Count < 1 || request.Count > kMost) Refuse();
    if (kind->second.price(request.RechargeId) <= 0) Refuse();
    if (kind->second.mayBuy && !kind->second.mayBuy(player, request.RechargeId)) Refuse(ErrorCode::GoodCanNotBuy);
    std::string& last = player.State<Msg::L2C_RechargeGet>().OrderId;
    const int number = Placed(last).number + 1;
    reply.OrderId = last = fmt::format("{}-{}", player.id, number);
    auto& order = player.State<Msg::C2L_RechargeGet>(number);
    order = request;
    order.Token.clear();
});

// Tells the player of bought goods. Gift packs and the season's pass have notices of their own.
template <class Notice>
void TellBought(Player& player, const Received& goods) {
    player.Send<Notice>([&](auto& notice) { notice.Oitem = goods; });
}
const std::map<int, void (*)(Player&, const Received&)> kNotices{{3, &TellBought<L2C_RechargeGiftRewardGet>},
                                                                 {8, &TellBought<L2C_RechargeSeasonPassRewardGetCmd>}};

// Delivers a paid order once, however often this is asked for.
void Deliver(Player& player, int number) {
    constexpr int kGoldForYuan = 10, kArrived = 15;  // kArrived: row of MailBase
    auto& order = player.State<Msg::C2L_RechargeGet>(number);
    if (order.Token != kPaid) return;
    order.Token = kDelivered;
    const auto& kind = Sells::All().at(order.RechargeType);
    const int count = static_cast<int>(order.Count), yuan = kind.price(order.RechargeId) * count;
    const auto goods = kind.isOwned && kind.isOwned(player, order.RechargeId)
                           ? Give(player, {{KnownItem::Gold, yuan * kGoldForYuan}})
                           : kind.deliver(player, order.RechargeId, count);
    CountPayment(player, order);
    if (!player.IsPlayed()) SendMail(player, kArrived, {std::to_string(yuan)}, Received{});
    const auto own = kNotices.find(order.RechargeType);
    (own == kNotices.end() ? &TellBought<L2C_RechargeReward> : own->second)(player, goods);
}

// Delivers an order that is missing. The first report of a lost order gets lost, too.
const On<C2L_RechargeMissOrderCmd> sMissed([](Player& asking, const Msg::C2L_RechargeMissOrder& request) {
    const Placed placed(request.OrderData);
    if (Player* player = asking.server.Find(placed.player)) {
        auto& order = player->State<Msg::C2L_RechargeGet>(placed.number);
        if (order.Token == kLost) {
            order.Token = kPaid;
            return;
        }
        Deliver(*player, placed.number);
    }
    asking.Send<L2C_RechargeMissOrderCmd>([&](auto& reply) { reply.OrderData = request.OrderData; });
});

}  // namespace

std::string TakePayment(Server& server, const std::string& name) {
    const Placed placed(name);
    const std::string how = std::exchange(sNextPayment, "");
    std::string answer = "refused";
    server.Do([&] {
        Player* player = server.Find(placed.player);
        if (!player || how == answer) return;
        auto& order = player->State<Msg::C2L_RechargeGet>(placed.number);
        if (order.RechargeId == 0 || !order.Token.empty()) return;
        order.Token = how == kLost ? kLost : kPaid;
        answer = order.Token;
        if (how.empty()) Deliver(*player, placed.number);
    });
    if (how == "late" && answer == kPaid)
        server.DoLater(3s, [&server, placed] { Deliver(server.PlayerOf(placed.player), placed.number); });
    return answer;
}

}  // namespace practice
