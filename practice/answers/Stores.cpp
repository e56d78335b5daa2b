// Module 13: the shops.
#include "tables/catalogue/Stores.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"

namespace practice {

namespace {

constexpr int kFullPrice = 10, kExchangeCells = 6;

// ---- Fixed goods

const AtFirst<Msg::L2C_StoreInfo> sStore([](Player&, Msg::L2C_StoreInfo& store) {
    store.GoodNextRefreshTime = NextMidnight();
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
    Msg::BuyCountInfo& bought = Bought(player.State<Msg::L2C_StoreInfo>(), index);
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

const AtFirst<Msg::L2C_RandomStoreInfo> sRandom([](Player& player, Msg::L2C_RandomStoreInfo& store) {
    const auto& rows = RandomStoreBaseManager::instance().Rows();
    if (rows.empty()) return;
    store.Id = rows.front().id;
    store.GridNum = OpenCells();
    store.Grid = Draw(GoodsOf(player, rows.front()).size(), StoreGridBaseManager::instance().Size());
    store.GoodNextRefreshTime = NextMidnight();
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
    reply.Grid = store.Grid = Draw(GoodsOf(player, row).size(), StoreGridBaseManager::instance().Size());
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

// Gold for copper.
const On<C2L_ExchangeCopper, L2C_ExchangeCopper> sCopper([](Player& player, const Msg::C2L_ExchangeCopper& request,
                                                            auto&) {
    constexpr int kRate = 79, kGold = 101002, kCopper = 101001, kMost = 1'000'000;
    if (request.Count < 1 || request.Count > kMost) Refuse();
    Pay(player, {{kGold, request.Count}});
    Give(player, {{kCopper, int64_t{request.Count} * Setting(kRate)}});
});

}  // namespace

}  // namespace practice
