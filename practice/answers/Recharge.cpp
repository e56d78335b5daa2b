// Module 33: everything that costs money. Nothing does here: an order is delivered as soon as it is placed.
#include "tables/catalogue/Recharge.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "protocol/Items.h"
#include "protocol/RechargeCommands.h"
#include "tables/catalogue/Events.h"

namespace practice {

namespace {

enum State { Open, Done, Taken };

const AtFirst<Msg::L2C_RechargeCountReward> sSurprise([](Player&, Msg::L2C_RechargeCountReward& info) {
    constexpr int kBoxes = 5;
    info.IsShow = true;
    info.Id = 1;
    info.State.assign(kBoxes + 1, Open);
    info.StateIdx = 1;
    info.EndTime = Utc(NextMidnight() + 6 * kDay);
    info.FreeReward = std::make_shared<Msg::RechargeCountBox>();
    info.FreeReward->State = Done;
    info.PayReward = std::make_shared<Msg::RechargeCountBox>();
});
const AtFirst<Msg::L2C_InvestInfo> sPlans([](Player&, Msg::L2C_InvestInfo& info) { info.IsShow = true; });
const AtFirst<Msg::L2C_RechargeStateUpdate> sState([](Player&, Msg::L2C_RechargeStateUpdate& state) {
    const auto& gifts = RechargeGift3BaseManager::instance().Rows();
    if (!gifts.empty()) state.RechargeGift3Id = gifts.front().ID;
});
const AtFirst<Msg::L2C_RechargeGiftInfo> sGifts([](Player&, Msg::L2C_RechargeGiftInfo& info) {
    info.DayRefreshTime = NextMidnight();
    info.WeekRefreshTime = NextMidnight() + 6 * kDay;
});

const AtFirst<Msg::L2C_RechargeStoreInfo> sStore([](Player&, Msg::L2C_RechargeStoreInfo& store) {
    for (const auto& row : RechargeStoreBaseManager::instance().Rows()) {
        store.Grid.push_back(std::make_shared<Msg::RechargeStoreGrid>());
        store.Grid.back()->Id = row.id;
    }
});

// ---- Meals at their hours

Msg::L2C_PowerReturnInfo& Meals(Player& player) {
    auto& meals = player.State<Msg::L2C_PowerReturnInfo>();
    const int64_t hour = Now() / kHour % 24;
    const auto& rows = PowerReturnBaseManager::instance().Rows();
    meals.State.resize(rows.size());
    for (size_t index = 0; index < rows.size(); ++index) {
        const bool isNow = rows[index].time.StartTime <= hour && hour < rows[index].time.EndTime;
        if (!isNow || meals.State[index] != Taken) meals.State[index] = isNow ? Done : Open;
    }
    return meals;
}
const On<C2L_PowerReturnInfo> sMeals([](Player& player, const auto&) {
    player.SendMessage<L2C_PowerReturnInfo>(Meals(player));
});
const On<C2L_PowerReturnGet, L2C_PowerReturnGet> sMeal([](Player& player, const Msg::C2L_PowerReturnGet& request,
                                                          auto& reply) {
    auto& meals = Meals(player);
    const auto index = static_cast<size_t>(request.Index);
    reply.Index = request.Index;
    if (index >= meals.State.size() || meals.State[index] != Done) Refuse();
    meals.State[index] = Taken;
    Give(player, {{102001, 1}});
});

}  // namespace

}  // namespace practice
