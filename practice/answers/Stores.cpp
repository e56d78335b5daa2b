// Module 13: the shops.
#include "tables/catalogue/Stores.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"

namespace practice {

namespace {

// ---- Shops with fixed goods

const InitialState<Msg::L2C_StoreInfo> sStore([](Player&, Msg::L2C_StoreInfo& store) {
    // The first moment at which daily purchase counts are dropped.
    store.GoodNextRefreshTime = NextMidnight();
});

Msg::L2C_StoreInfo& FixedStores(Player& player) {
    auto& stores = player.State<Msg::L2C_StoreInfo>();
    // Picks the counts that end with the day: goods that left the table, goods without a limit and
    // goods marked DailyRefresh. A limit without that mark is for good, so its count must survive.
    const auto isDaily = [](const auto& bought) {
        const auto& rows = StoreBaseManager::instance().Rows();
        const auto row = std::ranges::find(rows, bought->Index, &StoreBase::id);
        return row == rows.end() || row->LimitNum <= 0 || row->DailyRefresh;
    };
    if (BeginNextDay(stores.GoodNextRefreshTime)) std::erase_if(stores.BuyCountInfos, isDaily);
    return stores;
}
const On<C2L_StoreInfoCommand> sStoreInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_StoreInfoCommand>(FixedStores(player));
});

// Returns the stored count for the goods and adds an entry if there is none, so callers can change
// it in place.
Msg::BuyCountInfo& Bought(Msg::L2C_StoreInfo& store, int index) {
    if (const auto info = Find(store.BuyCountInfos, &Msg::BuyCountInfo::Index, index)) return *info;
    Msg::BuyCountInfo& info = Add(store.BuyCountInfos);
    info.Index = index;
    return info;
}

void Buy(Player& player, int index, int times, Msg::L2C_StoreBuy& reply) {
    constexpr int kMost = 9999, kOfTheGuild = 2;  // kOfTheGuild: StoreBase::shopLocation
    const auto& rows = StoreBaseManager::instance().Rows();
    const auto row = std::ranges::find(rows, index, &StoreBase::id);
    Msg::BuyCountInfo& bought = Bought(FixedStores(player), index);
    reply.Index = index;
    reply.BuyCount = bought.BuyCount;
    // The price list must not be empty, because the step below takes its size minus 1, which would
    // wrap around at zero. The upper bound on times keeps the loop short.
    if (row == rows.end() || row->price.price.empty() || times < 1 || times > kMost) Refuse();
    if (row->shopLocation == kOfTheGuild && !GuildOf(player)) Refuse(ErrorCode::ExitGuild);
    // A LimitNum of 0 or less means no limit. With a limit of 5 and 3 bought, 2 more pass and 3
    // are refused as a whole.
    if (row->LimitNum > 0 && bought.BuyCount + times > row->LimitNum) Refuse();
    std::vector<Goods> price;
    for (int time = 0; time < times; ++time) {
        // Each piece has its own price step, chosen by how many were bought before it, and the
        // last step repeats. With costs 10, 20 and 30 and one piece bought, three more cost 20 +
        // 30 + 30 = 80.
        const size_t step = std::min<size_t>(bought.BuyCount + time, row->price.price.size() - 1);
        price.push_back({row->price.price[step].currency, row->price.price[step].cost});
    }
    Pay(player, price);
    // Counted only after paying, so a failed payment uses up none of the limit. The answer gets
    // the new total.
    reply.BuyCount = bought.BuyCount += times;
    // Widened to 64 bits before multiplying, so a large pack bought many times can't overflow an
    // int.
    Give(player, {{row->goodsID, int64_t{row->nums} * times}});
}
const On<C2L_StoreBuyCommand, L2C_StoreBuyCommand> sBuy([](Player& player, const Msg::C2L_StoreBuy& request,
                                                           auto& reply) { Buy(player, request.Index, 1, reply); });
// Shares its answer type with the single purchase, so the client gets the same message for both.
const On<C2L_StoreBuyWithNumCommand, L2C_StoreBuyCommand> sBuyMany([](Player& player,
                                                                      const Msg::C2L_StoreBuyWithNum& request,
                                                                      auto& reply) {
    Buy(player, request.Index, request.GoodNum, reply);
});

// Exchanges gold for copper.
const On<C2L_ExchangeCopper, L2C_ExchangeCopper> sCopper([](Player& player, const Msg::C2L_ExchangeCopper& request,
                                                            auto&) {
    constexpr int kRate = 79, kMost = 1'000'000;
    // Only a positive count passes: a negative one would turn the payment round.
    if (request.Count < 1 || request.Count > kMost) Refuse();
    Pay(player, {{KnownItem::Gold, request.Count}});
    // Setting(kRate) is the copper for one gold: at a value of 100, 5 gold bring 500 copper. The
    // product is computed in 64 bits, as a million gold could exceed an int.
    Give(player, {{KnownItem::Copper, int64_t{request.Count} * Setting(kRate)}});
});

}  // namespace

}  // namespace practice
