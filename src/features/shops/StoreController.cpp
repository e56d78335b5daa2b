#include "features/shops/StoreController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/remind/RemindController.h"
#include "features/shops/BuyingTipsController.h"
#include "features/shops/StoreWndEvent.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/CreateRole.h"
#include "protocol/ErrorCode.h"
#include "protocol/Items.h"
#include "protocol/StoreCommands.h"
#include "rules/ItemPairs.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Stores.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

using Msg::ErrorCode;

namespace {

constexpr int kFarmPrices = 46;  // row of MixedBase: prices of the farm store's paid refreshes

const AtLogin<L2C_StoreInfoCommand, &StoreController::ReqStoreInfo> sStores{9};
const AtLogin<L2C_RandomStoreInfoCommand, &StoreController::ReqRandomStoreInfo> sRandomStore{12};
const AtLogin<L2C_RandomExchangeStoreInfoCommand, &StoreController::ReqRandomExchangeStoreInfo> sExchangeStore{44};

// Texts for refused purchases, the same in all stores.
const Codes kBuying{
    .texts = {{ErrorCode::Insufficient, 137}, {10045, 185}, {10046, 180}, {ErrorCode::PackIsFull, 12109}}};

template <class Grid>
StoreController::Grids GridsOf(const std::vector<std::shared_ptr<Grid>>& grids) {
    return {grids.begin(), grids.end()};
}

// Sets the price of the store's next refresh, and keeps refreshNum within the list of prices.
template <class Row>
void SetRefreshCost(StoreController::Offers& offers, const Row* row) {
    const auto* price = row ? PriceAfter(row->refreshCosts.Num, offers.refreshNum) : nullptr;
    if (!price) return;
    offers.refreshNum = std::min(offers.refreshNum, static_cast<int>(row->refreshCosts.Num.size()) - 1);
    offers.cost = price->cost;
    offers.costType = price->currency;
}

const RandomExchangeStoreBase* ExchangeRow() {
    const auto& rows = RandomExchangeStoreBaseManager::instance().Rows();
    return rows.empty() ? nullptr : &rows.front();
}

// Tells the player that he has bought something, since he may have left the store before the answer.
void TellBought(const std::vector<std::shared_ptr<Msg::ItemData>>& items = {}) {
    constexpr int kBought = 136;
    TipsWnd::ShowText(kBought);
    if (!items.empty()) RewardItemWnd::ShowRewards(items);
}

}  // namespace

struct StoreController::Replies {
    // Makes a handler that fires its event for refusals, too: a window's button waits for the answer.
    template <class Command, class Event>
    static On<Command> Answer(Codes codes, void (*apply)(StoreController&, const typename Command::Message&)) {
        using Reply = std::shared_ptr<typename Command::Message>;
        return {std::move(codes),
                [apply](StoreController& me, const Reply& reply) {
                    apply(me, *reply);
                    Game::EventMgr().Fire(Event{reply});
                },
                [](StoreController&, const Reply& reply) { Game::EventMgr().Fire(Event{reply}); }};
    }

    static inline const Handlers sAll{
        Answer<L2C_StoreInfoCommand, StoreWndEvent::StoreInfoEvent>(
            {},
            [](StoreController& me, const Msg::L2C_StoreInfo& reply) {
                me.mBuyCounts.Clear();
                for (const auto& one : reply.BuyCountInfos) me.mBuyCounts.Set(one->Index, one->BuyCount);
                me.NextGameStoreTime = reply.GoodNextRefreshTime;
            }),
        Answer<L2C_StoreBuyCommand, StoreWndEvent::StoreBuyEvent>(
            kBuying,
            [](StoreController& me, const Msg::L2C_StoreBuy& reply) {
                me.mBuyCounts.Set(reply.Index, reply.BuyCount);
                // Tells the player, unless an open offer needs the goods: the offer then continues by itself.
                if (!Game::Get<BuyingTipsController>().NoteBought(reply.Index)) TellBought();
            }),

        Answer<L2C_RandomStoreInfoCommand, StoreWndEvent::RandomStoreInfoEvent>(
            {},
            [](StoreController& me, const Msg::L2C_RandomStoreInfo& reply) {
                me.mRandom.grids = GridsOf(reply.Grid);
                me.mRandom.nextRefreshTime = reply.GoodNextRefreshTime;
                me.mRandom.refreshNum = reply.RefreshNum;
                me.GridNum = reply.GridNum;
                me.SetRandomStore(reply.Id);
            }),
        Answer<L2C_RandomStoreBuyCommand, StoreWndEvent::RandomStoreBuyEvent>(
            kBuying,
            [](StoreController& me, const Msg::L2C_RandomStoreBuy& reply) {
                for (auto& grid : me.mRandom.grids)
                    if (reply.Grid && grid->Index == reply.Grid->Index) grid = reply.Grid;
                TellBought(reply.Oitem);
            }),
        Answer<L2C_RandomStoreRefreshCommand, StoreWndEvent::RandomStoreRefreshEvent>(
            {.texts = {{ErrorCode::Insufficient, 181}}},
            [](StoreController& me, const Msg::L2C_RandomStoreRefresh& reply) {
                me.mRandom.grids = GridsOf(reply.Grid);
                me.mRandom.refreshNum = reply.RefreshNum;
                me.SetRandomStore(reply.Id);
            }),
        Answer<L2C_RandomStoreOpenGridCommand, StoreWndEvent::RandomStoreOpenGridEvent>(
            {.texts = {{ErrorCode::Insufficient, 184}}},
            [](StoreController& me, const Msg::L2C_RandomStoreOpenGrid& reply) { me.GridNum = reply.GridNum; }),

        OnView<L2C_FarmStoreInfoCommand>{[](StoreController& me, const std::shared_ptr<Msg::L2C_FarmStoreInfo>& reply) {
            me.mFarm.grids = GridsOf(reply->Grid);
            std::ranges::stable_sort(me.mFarm.grids, {}, &Msg::RandomStoreGrid::Index);
            me.mFarm.nextRefreshTime = reply->GoodNextRefreshTime;
            me.mFarm.refreshNum = reply->RefreshNum;
            const auto prices = ParsePairs(CommonHelper::GetMixedBase(kFarmPrices));
            if (const ItemPair* price = PriceAfter(prices, reply->RefreshNum)) {
                me.mFarm.cost = static_cast<int>(price->count);
                me.mFarm.costType = price->id;
            }
            Game::EventMgr().Fire(StoreWndEvent::FarmStoreInfoEvent{reply});
        }},
        Answer<L2C_FarmStoreBuyCommand, StoreWndEvent::FarmStoreBuyEvent>(
            kBuying,
            [](StoreController& me, const Msg::L2C_FarmStoreBuy& reply) {
                for (auto& grid : me.mFarm.grids)
                    if (grid->Index == reply.Index) {
                        auto sold = std::make_shared<Msg::RandomStoreGrid>(*grid);
                        sold->CanBuy = false;
                        grid = sold;
                    }
                TellBought();
            }),

        OnView<L2C_RandomExchangeStoreInfoCommand>{[](StoreController& me, const auto& reply) {
            const auto* row = ExchangeRow();
            me.mExchange.goods = row ? Shop::Of(*row) : nullptr;
            me.mExchange.grids = GridsOf(reply.Grid);
            me.mExchange.nextRefreshTime = reply.GoodNextRefreshTime;
            me.mExchange.refreshNum = reply.RefreshNum;
            SetRefreshCost(me.mExchange, row);
            Game::EventMgr().Fire(StoreWndEvent::RandomExchangeStoreInfoEvent{});
        }},
        On<L2C_RandomExchangeStoreBuyWithNumCommand>{
            kBuying,
            [](StoreController& me, const auto& reply) {
                StoreWndEvent::RandomExchangeStoreBuyWithNumEvent bought{-1, reply.Grid};
                for (size_t index = 0; reply.Grid && index < me.mExchange.grids.size(); ++index) {
                    if (me.mExchange.grids[index]->Index != reply.Grid->Index) continue;
                    me.mExchange.grids[index] = reply.Grid;
                    bought.Index = static_cast<int>(index);
                    break;
                }
                if (me.mExchange.goods)
                    Game::EventMgr().Fire(std::move(bought));
                else
                    me.ReqRandomExchangeStoreInfo();
                TellBought(reply.Oitem);
            }},
    };
};

// Asks for each store's goods at the hours when they change.
void StoreController::Init() {
    ControllerBase::Init();
    const auto remind = [](Build_Child store) {
        Game::Get<RemindController>().OpenSign(Build_Bubble::Shop, store, Overlay::Once);
    };
    auto& hours = Game::Get<HeartBeatController>();
    hours.AddHandle(3, [remind] {
        Game::Get<StoreController>().ReqRandomStoreInfo();
        remind(Build_Child::Subset_0);
    });
    hours.AddHandle(29, [remind] {
        Game::Get<StoreController>().ReqRandomExchangeStoreInfo();
        remind(Build_Child::Subset_6);
    });
    hours.AddHandle(7, [] { Game::Get<StoreController>().ReqStoreInfo(); });
    hours.AddHandle(10, [] { Game::Get<StoreController>().ReqFarmStoreInfo(); });
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&StoreController::OnCharacter);
}

void StoreController::Reset() {
    ControllerBase::Reset();
    mBuyCounts.Clear();
    NextGameStoreTime = 0;
    mRandom = mExchange = mFarm = {};
    GridNum = 0;
}

// ---- The fixed stores

std::vector<const ::StoreBase*> StoreController::MyStorBase(int shopLocation) const {
    std::vector<const ::StoreBase*> rows;
    for (const auto& row : StoreBaseManager::instance().Rows())
        if (row.shopLocation == shopLocation) rows.push_back(&row);
    if (rows.empty()) Logger::LogErrorFormat("不存在的商店类型 :{0}", shopLocation);
    return rows;
}

const ::StoreBase* StoreController::GetStorBase(int shopLocation, int goodsId) const {
    for (const auto& row : StoreBaseManager::instance().Rows())
        if (row.shopLocation == shopLocation && row.goodsID == goodsId) return &row;
    return nullptr;
}

// ---- The random store, which has goods of its own for every class

void StoreController::SetRandomStore(int id) {
    const auto* row = RandomStoreBaseManager::instance().Find(id);
    if (!row) return Logger::LogErrorFormat("RandomStoreBase is null  ID:{0}", id);
    if (auto goods = Shop::Of(*row, Game::Get<CharacterDataController>().UnitID())) mRandom.goods = std::move(goods);
    SetRefreshCost(mRandom, row);
}

// Asks for the random store's goods anew when the character begins another life: his class may have changed.
void StoreController::OnCharacter(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event) {
    if (event.Has(Msg::EMdfCharDataFlag::Transfer)) ReqRandomStoreInfo();
}

// ---- Requests

namespace {

template <class Command>
void Send(int index) {
    SendCommand<Command>([=](auto& request) { request.Index = index; });
}
template <class Command>
void Send(int index, int count) {
    SendCommand<Command>([=](auto& request) {
        request.Index = index;
        request.GoodNum = count;
    });
}

}  // namespace

void StoreController::ReqStoreInfo() { SendCommand<C2L_StoreInfoCommand>(); }
bool StoreController::ReqStoreBuy(int index) {
    return mBuying.SendAwaiting<L2C_StoreBuyCommand>([=] { Send<C2L_StoreBuyCommand>(index); });
}
bool StoreController::ReqStoreBuyWithNum(int index, int goodsNum) {
    return mBuying.SendAwaiting<L2C_StoreBuyCommand>([=] { Send<C2L_StoreBuyWithNumCommand>(index, goodsNum); });
}

void StoreController::ReqRandomStoreInfo() { SendCommand<C2L_RandomStoreInfoCommand>(); }
void StoreController::ReqRandomStoreBuy(int index) { Send<C2L_RandomStoreBuyCommand>(index); }
void StoreController::ReqRandomStoreRefresh() { SendCommand<C2L_RandomStoreRefreshCommand>(); }
void StoreController::ReqRandomStoreOpenGrid() { SendCommand<C2L_RandomStoreOpenGridCommand>(); }

void StoreController::ReqFarmStoreInfo() { SendCommand<C2L_FarmStoreInfoCommand>(); }
void StoreController::ReqFarmStoreInfoChange() { SendCommand<C2L_FarmStoreInfoChangeCommand>(); }
void StoreController::ReqFarmStoreBuy(int id, int num) { Send<C2L_FarmStoreBuyCommand>(id, num); }

void StoreController::ReqRandomExchangeStoreInfo() { SendCommand<C2L_RandomExchangeStoreInfoCommand>(); }
void StoreController::ReqRandomExchangeStoreChange() { SendCommand<C2L_RandomExchangeStoreChangeCommand>(); }
void StoreController::ReqRandomExchangeStoreBuyWithNum(int index) {
    Send<C2L_RandomExchangeStoreBuyWithNumCommand>(index);
}

}  // namespace VurHotfixRunTime
