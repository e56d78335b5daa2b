// Module 13: the stores whose goods change, at fixed hours or for a price.
#include <numeric>

#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Pieces.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"
#include "rules/Discount.h"
#include "rules/ItemPairs.h"
#include "tables/catalogue/Stores.h"
#include "tables/catalogue/Texts.h"

namespace practice {

namespace {

// Draws this number of cells for a store, each with different goods out of its list.
std::vector<std::shared_ptr<Msg::RandomStoreGrid>> Draw(size_t goods, size_t cells) {
    // Shuffles just as far as needed: step `cell` swaps a random entry from position `cell` or
    // later into its place, so goods already drawn can't come again. With 5 goods and 3 cells the
    // steps choose among 5, then 4, then 3 entries. A list shorter than the cells gives one cell
    // for each of its goods, and an empty one gives none.
    std::vector<int> places(goods);
    std::iota(places.begin(), places.end(), 0);
    std::vector<std::shared_ptr<Msg::RandomStoreGrid>> drawn;
    for (size_t cell = 0; cell < std::min(cells, goods); ++cell) {
        const int other = Random(static_cast<int>(cell), static_cast<int>(goods) - 1);
        std::swap(places[cell], places[static_cast<size_t>(other)]);
        Msg::RandomStoreGrid& grid = Add(drawn);
        // A position in the list of goods, counted from 0, not an id.
        grid.Index = places[cell];
        grid.CanBuy = true;
    }
    return drawn;
}

// ---- The goods of each store

// Returns the trader's table row: at higher levels he has other goods.
const RandomStoreBase& Trader(Player& player) {
    // Level 34 has reached none of these and gives the first row, 35 gives the second and 50 the
    // third; a shorter table gives its last row.
    constexpr uint32_t kLevels[]{35, 50};
    const auto& rows = RandomStoreBaseManager::instance().Rows();
    const auto reached = static_cast<size_t>(
        std::ranges::count_if(kLevels, [&](uint32_t level) { return level <= player.Character().Level; }));
    return rows.at(std::min(reached, rows.size() - 1));
}
// Returns the row of the goods on show, whatever level the player has reached since.
const RandomStoreBase& OnShow(Player& player) {
    // The cells hold positions in the list they were drawn from. Going by the stored Id keeps them
    // matched to that list when the player passes level 35 or 50 before the next stocking.
    return Need(RandomStoreBaseManager::instance().Find(player.State<Msg::L2C_RandomStoreInfo>().Id));
}
const RandomExchangeStoreBase& Exchange() { return RandomExchangeStoreBaseManager::instance().Rows().front(); }

// The player's UnitId chooses which list of the row on show applies; a unit missing from the map
// gets Goods1010.
const std::vector<RandomStoreBase::Officers>& GoodsOf(Player& player) {
    static const std::unordered_map<uint32_t, RandomStoreBase::OfficersShop RandomStoreBase::*> sShops{
        {1010, &RandomStoreBase::Goods1010}, {1020, &RandomStoreBase::Goods1020}, {1030, &RandomStoreBase::Goods1030},
        {1040, &RandomStoreBase::Goods1040}, {1050, &RandomStoreBase::Goods1050}, {1060, &RandomStoreBase::Goods1060},
        {1070, &RandomStoreBase::Goods1070}, {1080, &RandomStoreBase::Goods1080}, {1090, &RandomStoreBase::Goods1090}};
    const auto shop = sShops.find(player.State<Msg::CharacterData>().UnitId);
    return (OnShow(player).*(shop == sShops.end() ? &RandomStoreBase::Goods1010 : shop->second)).Shop;
}

void Stock(Player& player, Msg::L2C_RandomStoreInfo& store) {
    // The Id has to be set before the draw: GoodsOf finds its list through the Id in the player's
    // state, which is this same store. The other way round, the cells would be drawn for the
    // length of the old row's list.
    store.Id = Trader(player).id;
    // Shelves not yet opened get goods too; GridNum holds them back when the player buys.
    store.Grid = Draw(GoodsOf(player).size(), static_cast<size_t>(StoreGridBaseManager::instance().Size()));
}

void Stock(Player&, Msg::L2C_RandomExchangeStoreInfo& store) {
    constexpr size_t kCells = 6;
    store.Id = Exchange().id;
    store.Grid = Draw(Exchange().CommodityPools.exchangeShop.size(), kCells);
}

// Stocks the farm's store, whose cells name rows of the table.
void Stock(Player&, Msg::L2C_FarmStoreInfo& store) {
    constexpr size_t kCells = 8;
    const auto& rows = FarmStoreBaseManager::instance().Rows();
    store.Grid = Draw(rows.size(), kCells);
    // Turns positions into row ids, by which the sale finds its row again.
    for (const auto& cell : store.Grid) cell->Index = rows[static_cast<size_t>(cell->Index)].id;
}

// ---- What all these stores share

// Returns the store's row of ModuleBase, which has the hours at which clients ask for new goods.
constexpr int ModuleOf(const Msg::L2C_RandomStoreInfo&) { return 3; }
// The argument serves only to choose the overload. A further kind of store needs its own ModuleOf
// and Stock before Current can handle it.
constexpr int ModuleOf(const Msg::L2C_RandomExchangeStoreInfo&) { return 29; }
constexpr int ModuleOf(const Msg::L2C_FarmStoreInfo&) { return 10; }

// Returns the store, with new goods when due.
template <class Store>
Store& Current(Player& player) {
    auto& store = player.State<Store>();
    // Goods stay while their refresh time is still to come today. Sales come through here as well,
    // so a request that arrives after the hour is checked against the new goods. The paid changes
    // are counted from 0 again, which brings back the first price.
    if (!IsLaterToday(store.GoodNextRefreshTime)) {
        store.GoodNextRefreshTime = NextRefresh(ModuleOf(store));
        store.RefreshNum = 0;
        Stock(player, store);
    }
    return store;
}

template <class Request, class Reply>
On<Request> TellsCurrent() {
    // The reply's message type decides which store is meant. Asking is enough to restock goods
    // that are due, as no timer does it here.
    return On<Request>(
        [](Player& player, const auto&) { player.SendMessage<Reply>(Current<typename Reply::Message>(player)); });
}
const auto sTellTrader = TellsCurrent<C2L_RandomStoreInfoCommand, L2C_RandomStoreInfoCommand>();
const auto sTellExchange = TellsCurrent<C2L_RandomExchangeStoreInfoCommand, L2C_RandomExchangeStoreInfoCommand>();
const auto sTellFarm = TellsCurrent<C2L_FarmStoreInfoCommand, L2C_FarmStoreInfoCommand>();

// Stocks the store anew at once; each time costs more.
template <class Store>
Store& Change(Player& player, const std::vector<Goods>& prices) {
    // Goes through Current first, because a refresh that is due resets RefreshNum and with it the
    // price.
    auto& store = Current<Store>(player);
    // With three prices, the first change costs the first, the second the second, and the third
    // and later ones the last. The list must not be empty, or at() throws.
    Pay(player, {prices.at(std::min<size_t>(store.RefreshNum, prices.size() - 1))});
    ++store.RefreshNum;
    // The next refresh time is left alone, so a paid change doesn't put off the regular one.
    Stock(player, store);
    return store;
}

template <class Row>
std::vector<Goods> PricesOf(const Row& row) {
    std::vector<Goods> prices;
    for (const auto& price : row.refreshCosts.Num) prices.push_back({price.currency, price.cost});
    return prices;
}

std::shared_ptr<Msg::RandomStoreGrid> Sell(Player& player, const std::shared_ptr<Msg::RandomStoreGrid>& cell,
                                           const Goods& price) {
    // Checked before Pay, so that a cell already sold costs nothing more. The reply gets the
    // store's own cell, not a copy, and so shows it as sold.
    if (!Need(cell).CanBuy) Refuse();
    Pay(player, {price});
    cell->CanBuy = false;
    return cell;
}

// ---- The trader: some of his shelves have to be opened for a price

const InitialState<Msg::L2C_RandomStoreInfo> sShelves([](Player&, Msg::L2C_RandomStoreInfo& store) {
    // Shelves open in order, so their number is enough to tell which are open.
    store.GridNum =
        static_cast<int>(std::ranges::count_if(StoreGridBaseManager::instance().Rows(), &StoreGridBase::isDefaultOpen));
});

const On<C2L_RandomStoreOpenGridCommand, L2C_RandomStoreOpenGridCommand> sOpenShelf([](Player& player, const auto&,
                                                                                       auto& reply) {
    auto& store = Current<Msg::L2C_RandomStoreInfo>(player);
    // With 4 shelves open, this is the row with id 5, whose price is due now.
    const auto& shelf = Need(StoreGridBaseManager::instance().Find(store.GridNum + 1));
    Pay(player, {{shelf.openCost.currency, shelf.openCost.cost}});
    reply.GridNum = ++store.GridNum;
});

const On<C2L_RandomStoreBuyCommand, L2C_RandomStoreBuyCommand> sTraderSells([](Player& player,
                                                                               const Msg::C2L_RandomStoreBuy& request,
                                                                               auto& reply) {
    const auto& store = Current<Msg::L2C_RandomStoreInfo>(player);
    const auto cell = std::ranges::find(store.Grid, request.Index, [](const auto& one) { return one->Index; });
    // The position of the cell is its shelf. With 4 shelves open, a cell at position 4 is on the
    // fifth and is refused. Goods not on show give the end of the grid, which fails the same test,
    // so the iterator is not dereferenced for them.
    if (cell - store.Grid.begin() >= std::min<ptrdiff_t>(store.GridNum, std::ssize(store.Grid))) Refuse();
    const auto& goods = GoodsOf(player).at(static_cast<size_t>(request.Index));
    reply.Grid = Sell(player, *cell, {goods.currency, VurHotfixRunTime::Discounted(goods.cost, goods.discount)});
    reply.Oitem = Give(player, {{goods.goodsId, goods.goodsNum}});
});

const On<C2L_RandomStoreRefreshCommand, L2C_RandomStoreRefreshCommand> sTraderChanges([](Player& player, const auto&,
                                                                                         auto& reply) {
    // The price comes from the row for the player's present level, and Stock moves the store to
    // that row, so the Id is sent along with the new cells.
    const auto& store = Change<Msg::L2C_RandomStoreInfo>(player, PricesOf(Trader(player)));
    reply.RefreshNum = store.RefreshNum;
    reply.Id = store.Id;
    reply.Grid = store.Grid;
});

// ---- The exchange store

const On<C2L_RandomExchangeStoreBuyWithNumCommand, L2C_RandomExchangeStoreBuyWithNumCommand> sExchangeSells(
    [](Player& player, const Msg::C2L_RandomExchangeStoreBuyWithNum& request, auto& reply) {
        const auto& store = Current<Msg::L2C_RandomExchangeStoreInfo>(player);
        const auto cell = Find(store.Grid, &Msg::RandomStoreGrid::Index, request.Index);
        // Looked up before Sell takes the payment; at() throws for a position outside the list.
        const auto& goods = Exchange().CommodityPools.exchangeShop.at(static_cast<size_t>(request.Index));
        reply.Grid = Sell(player, cell, {goods.currency, VurHotfixRunTime::Discounted(goods.cost, goods.discount)});
        reply.Oitem = Give(player, {{goods.Id, goods.Num}});
    });

const On<C2L_RandomExchangeStoreChangeCommand> sExchangeChanges([](Player& player, const auto&) {
    player.SendMessage<L2C_RandomExchangeStoreInfoCommand>(
        Change<Msg::L2C_RandomExchangeStoreInfo>(player, PricesOf(Exchange())));
});

// ---- The farm's store

const On<C2L_FarmStoreBuyCommand, L2C_FarmStoreBuyCommand> sFarmSells([](Player& player,
                                                                         const Msg::C2L_FarmStoreBuy& request,
                                                                         auto& reply) {
    // Here the index is the id of a table row, as Stock left it, so it serves for both the cell
    // and the row.
    const auto cell = Find(Current<Msg::L2C_FarmStoreInfo>(player).Grid, &Msg::RandomStoreGrid::Index, request.Index);
    const auto& row = Need(FarmStoreBaseManager::instance().Find(request.Index));
    reply.Index = request.Index;
    Sell(player, cell, {row.price.itemId, row.price.num});
    Give(player, {{row.goodsID, row.nums}});
});

const On<C2L_FarmStoreInfoChangeCommand> sFarmChanges([](Player& player, const auto&) {
    // The row's text lists the prices as pairs of item and count, in the order in which Change
    // goes through them.
    constexpr int kPrices = 46;  // row of MixedBase
    std::vector<Goods> prices;
    for (const auto& [id, count] :
         VurHotfixRunTime::ParsePairs(Need(MixedBaseManager::instance().Find(kPrices)).content))
        prices.push_back({id, count});
    player.SendMessage<L2C_FarmStoreInfoCommand>(Change<Msg::L2C_FarmStoreInfo>(player, prices));
});

}  // namespace

}  // namespace practice
