// Module 56: payments bring coupons, which players turn into as many ingots. "server coupons:30" hands out some more.
#include "practice/Answer.h"
#include "practice/Goods.h"
#include "practice/Orders.h"
#include "protocol/AchievementCommands.h"
#include "protocol/Items.h"

namespace practice {

namespace {

const Order sGift("coupons", [](Player& player, int count) {
    auto& coupons = player.State<Msg::L2C_CouponInfo>();
    coupons.Money += count;
    player.SendMessage<L2C_RspCouponInfoCommand>(coupons);
});

const On<C2L_ReqCouponInfoChgCommand, L2C_RspCouponInfoChgCommand> sCash([](Player& player,
                                                                            const Msg::C2L_CouponInfoChg& request,
                                                                            auto& reply) {
    auto& coupons = player.State<Msg::L2C_CouponInfo>();
    if (request.TarVal < 1 || request.TarVal > coupons.Money) Refuse();
    reply.Money = coupons.Money -= request.TarVal;
    reply.Oitem = Give(player, {{KnownItem::Gold, request.TarVal}});
});

}  // namespace

}  // namespace practice
