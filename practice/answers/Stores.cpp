// Modules 13 and 61: the shops.
#include "tables/catalogue/Stores.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"
#include "tables/catalogue/Recharge.h"
#include "tables/catalogue/Texts.h"
#include "ui/widgets/ItemPairs.h"

namespace practice {

namespace {

constexpr int kFullPrice = 10, kExchangeCells = 6;

// ---- Fixed goods

const AtFirst<Msg::L2C_StoreInfo> sStore([](Player&, Msg::L2C_StoreInfo& store) {
    store.GoodNextRefreshTime = NextMidnight();
});

Msg::L2C_StoreInfo& FixedStores(Player& player) {
    auto& stores = player.State<Msg::L2C_StoreInfo>();
    const auto isDaily = [](const auto& bought) {
        const auto& rows = StoreBaseManager::instance().Rows();
        const auto row = std::ranges::find(rows, bought->Index, &StoreBase::id);
        return row == rows.end() || row->LimitNum <= 0 || row->DailyRefresh;
    };
    if (IsOver(stores.GoodNextRefreshTime)) std::erase_if(stores.BuyCountInfos, isDaily);
    return stores;
}
const On<C2L_StoreInfoCommand> sStoreInfo([](Player& player, const auto&) {
    player.SendMessage<L2C_StoreInfoCommand>(FixedStores(player));
});

Msg::BuyCountInfo& Bought(Msg::L2C_StoreInfo& store, int index) {
    if (const auto info = Find(store.BuyCountInfos, &Msg::BuyCountInfo::Index, index)) return *info;
    Msg::BuyCountInfo& info = Add(store.BuyCountInfos);
    info.Index = index;
    return info;
}

void Buy(Player& player, int index, int times, Msg::L2C_StoreBuy& reply) {
    constexpr int kMost = 9999;
    const auto& rows = StoreBaseManager::instance().Rows();
    const auto row = std::ranges::find(rows, index, &StoreBase::id);
    Msg::BuyCountInfo& bought = Bought(FixedStores(player), index);
    reply.Index = index;
    reply.BuyCount = bought.BuyCount;
    if (row == rows.end() || row->price.price.empty() || times < 1 || times > kMost) Refuse();
    if (row->LimitNum > 0 && bought.BuyCount + times > row->LimitNum) Refuse();
    std::vector<Goods> price;
    for (int time = 0; time < times; ++time) {
        const size_t step = std::min<size_t>(bought.BuyCount + time, row->price.price.size() - 1);
        price.push_back({row->price.price[step].currency, row->price.price[step].cost});
    }
    Pay(player, price);
    reply.BuyCount = bought.BuyCount += times;
    Give(player, {{row->goodsID, int64_t{row->nums} * times}});
}
const On<C2L_StoreBuyCommand, L2C_StoreBuyCommand> sBuy([](Player& player, const Msg::C2L_StoreBuy& request,
                                                           auto& reply) { Buy(player, request.Index, 1, reply); });
const On<C2L_StoreBuyWithNumCommand, L2C_StoreBuyCommand> sBuyMany([](Player& player,
                                                                      const Msg::C2L_StoreBuyWithNum& request,
                                                                      auto& reply) {
    Buy(player, request.Index, request.GoodNum, reply);
});

// ---- Changing goods: some of a longer list

std::vector<std::shared_ptr<Msg::RandomStoreGrid>> Draw(size_t goods, int cells) {
    std::vector<std::shared_ptr<Msg::RandomStoreGrid>> drawn;
    for (size_t index = 0; index < goods && cells > 0; ++index) {
        const int left = static_cast<int>(goods - index);
        if (Random(1, left) > cells) continue;
        --cells;
        drawn.push_back(std::make_shared<Msg::RandomStoreGrid>());
        drawn.back()->Index = static_cast<int>(index);
        drawn.back()->CanBuy = true;
    }
    return drawn;
}

const std::vector<RandomStoreBase::Officers>& GoodsOf(Player& player, const RandomStoreBase& row) {
    static const std::unordered_map<uint32_t, RandomStoreBase::OfficersShop RandomStoreBase::*> sShops{
        {1010, &RandomStoreBase::Goods1010}, {1020, &RandomStoreBase::Goods1020}, {1030, &RandomStoreBase::Goods1030},
        {1040, &RandomStoreBase::Goods1040}, {1050, &RandomStoreBase::Goods1050}, {1060, &RandomStoreBase::Goods1060},
        {1070, &RandomStoreBase::Goods1070}, {1080, &RandomStoreBase::Goods1080}, {1090, &RandomStoreBase::Goods1090}};
    const auto shop = sShops.find(player.State<Msg::CharacterData>().UnitId);
    return (row.*(shop == sShops.end() ? &RandomStoreBase::Goods1010 : shop->second)).Shop;
}

int OpenCells() {
    return static_cast<int>(std::ranges::count_if(StoreGridBaseManager::instance().Rows(),
                                                  [](const auto& cell) { return cell.isDefaultOpen != 0; }));
}

void Restock(Player& player, Msg::L2C_RandomStoreInfo& store) {
    const auto& row = Need(RandomStoreBaseManager::instance().Find(store.Id));
    store.Grid = Draw(GoodsOf(player, row).size(), StoreGridBaseManager::instance().Size());
}

const AtFirst<Msg::L2C_RandomStoreInfo> sRandom([](Player& player, Msg::L2C_RandomStoreInfo& store) {
    store.Id = RandomStoreBaseManager::instance().Rows().front().id;
    store.GridNum = OpenCells();
    store.GoodNextRefreshTime = NextMidnight();
    Restock(player, store);
});
const On<C2L_RandomStoreInfoCommand> sRandomInfo([](Player& player, const auto&) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    if (IsOver(store.GoodNextRefreshTime)) {
        store.RefreshNum = 0;
        Restock(player, store);
    }
    player.SendMessage<L2C_RandomStoreInfoCommand>(store);
});

const On<C2L_RandomStoreBuyCommand, L2C_RandomStoreBuyCommand> sRandomBuy([](Player& player,
                                                                             const Msg::C2L_RandomStoreBuy& request,
                                                                             auto& reply) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto& row = Need(RandomStoreBaseManager::instance().Find(store.Id));
    const auto cell = Find(store.Grid, &Msg::RandomStoreGrid::Index, request.Index);
    if (!Need(cell).CanBuy) Refuse();
    const auto& goods = GoodsOf(player, row).at(cell->Index);
    Pay(player, {{goods.currency, int64_t{goods.cost} * goods.discount / kFullPrice}});
    cell->CanBuy = false;
    reply.Grid = cell;
    reply.Oitem = Give(player, {{goods.goodsId, goods.goodsNum}});
});

const On<C2L_RandomStoreRefreshCommand, L2C_RandomStoreRefreshCommand> sRefresh([](Player& player, const auto&,
                                                                                   auto& reply) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto& row = Need(RandomStoreBaseManager::instance().Find(store.Id));
    const auto& prices = row.refreshCosts.Num;
    if (prices.empty()) Refuse();
    const auto& price = prices[std::min<size_t>(store.RefreshNum, prices.size() - 1)];
    Pay(player, {{price.currency, price.cost}});
    reply.RefreshNum = ++store.RefreshNum;
    reply.Id = store.Id;
    Restock(player, store);
    reply.Grid = store.Grid;
});

const On<C2L_RandomStoreOpenGridCommand, L2C_RandomStoreOpenGridCommand> sOpenCell([](Player& player, const auto&,
                                                                                      auto& reply) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto& cell = Need(StoreGridBaseManager::instance().Find(store.GridNum + 1));
    Pay(player, {{cell.openCost.currency, cell.openCost.cost}});
    reply.GridNum = ++store.GridNum;
});

const AtFirst<Msg::L2C_RandomExchangeStoreInfo> sExchange([](Player&, Msg::L2C_RandomExchangeStoreInfo& store) {
    const auto& rows = RandomExchangeStoreBaseManager::instance().Rows();
    if (rows.empty()) return;
    store.Id = rows.front().id;
    store.Grid = Draw(rows.front().CommodityPools.exchangeShop.size(), kExchangeCells);
    store.GoodNextRefreshTime = NextMidnight();
});

const On<C2L_RandomExchangeStoreBuyWithNumCommand, L2C_RandomExchangeStoreBuyWithNumCommand> sExchangeBuy(
    [](Player& player, const Msg::C2L_RandomExchangeStoreBuyWithNum& request, auto& reply) {
        const auto& rows = RandomExchangeStoreBaseManager::instance().Rows();
        const auto cell =
            Find(player.State<Msg::L2C_RandomExchangeStoreInfo>().Grid, &Msg::RandomStoreGrid::Index, request.Index);
        if (rows.empty() || !Need(cell).CanBuy) Refuse();
        const auto& goods = rows.front().CommodityPools.exchangeShop.at(cell->Index);
        Pay(player, {{goods.currency, int64_t{goods.cost} * goods.discount / kFullPrice}});
        cell->CanBuy = false;
        reply.Grid = cell;
        reply.Oitem = Give(player, {{goods.Id, goods.Num}});
    });

const On<C2L_RandomExchangeStoreChangeCommand, L2C_RandomExchangeStoreInfoCommand> sExchangeChange([](Player& player,
                                                                                                      const auto&,
                                                                                                      auto& reply) {
    auto& store = player.State<Msg::L2C_RandomExchangeStoreInfo>();
    const auto& row = Need(RandomExchangeStoreBaseManager::instance().Find(store.Id));
    const auto& prices = row.refreshCosts.Num;
    if (prices.empty()) Refuse();
    const auto& price = prices[std::min<size_t>(store.RefreshNum, prices.size() - 1)];
    Pay(player, {{price.currency, price.cost}});
    ++store.RefreshNum;
    store.Grid = Draw(row.CommodityPools.exchangeShop.size(), kExchangeCells);
    reply = store;
});

// ---- The farm's store: its cells name rows of the table

constexpr int kFarmCells = 8;

const AtFirst<Msg::L2C_FarmStoreInfo> sFarm([](Player&, Msg::L2C_FarmStoreInfo& store) {
    const auto& rows = FarmStoreBaseManager::instance().Rows();
    store.Grid = Draw(rows.size(), kFarmCells);
    for (const auto& cell : store.Grid) cell->Index = rows[static_cast<size_t>(cell->Index)].id;
    store.GoodNextRefreshTime = NextMidnight();
});

const On<C2L_FarmStoreInfoChangeCommand> sFarmChange([](Player& player, const auto&) {
    constexpr int kPrices = 46;  // row of MixedBase
    auto& store = player.State<Msg::L2C_FarmStoreInfo>();
    const auto prices = VurHotfixRunTime::ParsePairs(Need(MixedBaseManager::instance().Find(kPrices)).content);
    const auto& price = prices.at(std::min<size_t>(store.RefreshNum, prices.size() - 1));
    Pay(player, {{price.id, price.count}});
    const int times = store.RefreshNum + 1;
    store = {};
    Beginning::All()[Msg::L2C_FarmStoreInfo::kType.name](player, store, 0);
    store.RefreshNum = times;
    player.SendMessage<L2C_FarmStoreInfoCommand>(store);
});

const On<C2L_FarmStoreBuyCommand, L2C_FarmStoreBuyCommand> sFarmBuy([](Player& player,
                                                                       const Msg::C2L_FarmStoreBuy& request,
                                                                       auto& reply) {
    const auto cell = Find(player.State<Msg::L2C_FarmStoreInfo>().Grid, &Msg::RandomStoreGrid::Index, request.Index);
    const auto& row = Need(FarmStoreBaseManager::instance().Find(request.Index));
    reply.Index = request.Index;
    if (!Need(cell).CanBuy) Refuse();
    Pay(player, {{row.price.itemId, row.price.num}});
    cell->CanBuy = false;
    Give(player, {{row.goodsID, row.nums}});
});

// Gold for copper.
const On<C2L_ExchangeCopper, L2C_ExchangeCopper> sCopper([](Player& player, const Msg::C2L_ExchangeCopper& request,
                                                            auto&) {
    constexpr int kRate = 79, kGold = 101002, kCopper = 101001, kMost = 1'000'000;
    if (request.Count < 1 || request.Count > kMost) Refuse();
    Pay(player, {{kGold, request.Count}});
    Give(player, {{kCopper, int64_t{request.Count} * Setting(kRate)}});
});

// ---- The flash sale

const AtFirst<Msg::L2C_ActStoreInfo> sSale([](Player&, Msg::L2C_ActStoreInfo& sale) {
    sale.IsOpen = true;
    sale.Start = Now();
    sale.End = NextMidnight() + 6 * kDay;
    for (const auto& row : RechargeStore2BaseManager::instance().Rows()) {
        sale.Good.push_back(std::make_shared<Msg::ActStoreItem>());
        sale.Good.back()->Id = row.id;
        sale.Good.back()->Count = row.num;
    }
});

const On<C2L_ActStoreBuy, L2C_ActStoreBuy> sSaleBuy([](Player& player, const Msg::C2L_ActStoreBuy& request,
                                                       auto& reply) {
    const auto& row = Need(RechargeStore2BaseManager::instance().Find(request.Id));
    const auto goods = Find(player.State<Msg::L2C_ActStoreInfo>().Good, &Msg::ActStoreItem::Id, request.Id);
    if (Need(goods).Count < 1) Refuse();
    if (row.price.id) Pay(player, {{row.price.id, row.price.num}});
    --goods->Count;
    reply.Good = goods;
    reply.Oitem = GiveReward(player, row.Reward);
});

}  // namespace

}  // namespace practice
