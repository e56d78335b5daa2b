// Modules 13 and 61: the shops.
#include "tables/catalogue/Stores.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "protocol/ActStoreCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"
#include "tables/catalogue/Recharge.h"

namespace practice {

namespace {

constexpr int kFullPrice = 10;

// ---- Fixed goods

const AtFirst<Msg::L2C_StoreInfo> sStore([](Player&, Msg::L2C_StoreInfo& store) {
    store.GoodNextRefreshTime = NextMidnight();
});

std::shared_ptr<Msg::BuyCountInfo> Bought(Msg::L2C_StoreInfo& store, int index) {
    for (const auto& info : store.BuyCountInfos)
        if (info->Index == index) return info;
    store.BuyCountInfos.push_back(std::make_shared<Msg::BuyCountInfo>());
    store.BuyCountInfos.back()->Index = index;
    return store.BuyCountInfos.back();
}

void Buy(Player& player, int index, int times) {
    auto& store = player.State<Msg::L2C_StoreInfo>();
    const auto& rows = StoreBaseManager::instance().Rows();
    const auto row = std::ranges::find(rows, index, &StoreBase::id);
    const auto bought = Bought(store, index);
    bool isPaid = false;
    if (row != rows.end() && times > 0 && times <= 9999 && !row->price.price.empty()) {
        std::vector<Goods> price;
        for (int time = 0; time < times; ++time) {
            const size_t step = std::min<size_t>(bought->BuyCount + time, row->price.price.size() - 1);
            price.push_back({row->price.price[step].currency, row->price.price[step].cost});
        }
        isPaid = (row->LimitNum <= 0 || bought->BuyCount + times <= row->LimitNum) && Take(player, price);
    }
    if (isPaid) {
        bought->BuyCount += times;
        Give(player, {{row->goodsID, int64_t{row->nums} * times}});
    }
    player.Send<L2C_StoreBuyCommand>([&](auto& reply) {
        reply.RetCode = isPaid ? kOk : kTooLittle;
        reply.Index = index;
        reply.BuyCount = bought->BuyCount;
    });
}
const On<C2L_StoreBuyCommand> sBuy([](Player& player, const Msg::C2L_StoreBuy& request) {
    Buy(player, request.Index, 1);
});
const On<C2L_StoreBuyWithNumCommand> sBuyMany([](Player& player, const Msg::C2L_StoreBuyWithNum& request) {
    Buy(player, request.Index, request.GoodNum);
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

const On<C2L_RandomStoreBuyCommand> sRandomBuy([](Player& player, const Msg::C2L_RandomStoreBuy& request) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto* row = RandomStoreBaseManager::instance().Find(store.Id);
    for (const auto& cell : store.Grid) {
        if (!row || cell->Index != request.Index || !cell->CanBuy) continue;
        const auto& goods = GoodsOf(player, *row)[cell->Index];
        if (!Take(player, {{goods.currency, int64_t{goods.cost} * goods.discount / kFullPrice}})) break;
        cell->CanBuy = false;
        const Received received = Give(player, {{goods.goodsId, goods.goodsNum}});
        return player.Send<L2C_RandomStoreBuyCommand>([&](auto& reply) {
            reply.Grid = cell;
            reply.Oitem = received;
        });
    }
    player.Send<L2C_RandomStoreBuyCommand>([](auto& reply) { reply.RetCode = kRefused; });
});

const On<C2L_RandomStoreRefreshCommand> sRefresh([](Player& player, const auto&) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto* row = RandomStoreBaseManager::instance().Find(store.Id);
    const auto& prices = row ? row->refreshCosts.Num : std::vector<RandomStoreBase::Cost>();
    const size_t step = std::min<size_t>(store.RefreshNum, prices.empty() ? 0 : prices.size() - 1);
    const bool isPaid = !prices.empty() && Take(player, {{prices[step].currency, prices[step].cost}});
    if (isPaid) {
        ++store.RefreshNum;
        store.Grid = Draw(GoodsOf(player, *row).size(), StoreGridBaseManager::instance().Size());
    }
    player.Send<L2C_RandomStoreRefreshCommand>([&](auto& reply) {
        reply.RetCode = isPaid ? kOk : kTooLittle;
        reply.Grid = store.Grid;
        reply.RefreshNum = store.RefreshNum;
        reply.Id = store.Id;
    });
});

const On<C2L_RandomStoreOpenGridCommand> sOpenCell([](Player& player, const auto&) {
    auto& store = player.State<Msg::L2C_RandomStoreInfo>();
    const auto* cell = StoreGridBaseManager::instance().Find(store.GridNum + 1);
    const bool isPaid = cell && Take(player, {{cell->openCost.currency, cell->openCost.cost}});
    if (isPaid) ++store.GridNum;
    player.Send<L2C_RandomStoreOpenGridCommand>([&](auto& reply) {
        reply.RetCode = isPaid ? kOk : kTooLittle;
        reply.GridNum = store.GridNum;
    });
});

const AtFirst<Msg::L2C_RandomExchangeStoreInfo> sExchange([](Player&, Msg::L2C_RandomExchangeStoreInfo& store) {
    constexpr int kCells = 6;
    const auto& rows = RandomExchangeStoreBaseManager::instance().Rows();
    if (rows.empty()) return;
    store.Id = rows.front().id;
    store.Grid = Draw(rows.front().CommodityPools.exchangeShop.size(), kCells);
    store.GoodNextRefreshTime = NextMidnight();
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

const On<C2L_ActStoreBuy> sSaleBuy([](Player& player, const Msg::C2L_ActStoreBuy& request) {
    auto& sale = player.State<Msg::L2C_ActStoreInfo>();
    const auto* row = RechargeStore2BaseManager::instance().Find(request.Id);
    for (const auto& goods : sale.Good) {
        if (!row || goods->Id != request.Id || goods->Count < 1) continue;
        if (row->price.id && !Take(player, {{row->price.id, row->price.num}})) break;
        --goods->Count;
        const Received received = GiveReward(player, row->Reward);
        return player.Send<L2C_ActStoreBuy>([&](auto& reply) {
            reply.Good = goods;
            reply.Oitem = received;
        });
    }
    player.Send<L2C_ActStoreBuy>([](auto& reply) { reply.RetCode = kRefused; });
});

}  // namespace

}  // namespace practice
