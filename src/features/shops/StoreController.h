#pragma once
#include "features/shops/Shop.h"
#include "framework/ControllerBase.h"
#include "framework/commands/SendOnce.h"
#include "startup/basics/Dictionary.h"

namespace Msg {
struct RandomStoreGrid;
}

namespace VurHotfixRunTime {

namespace CharacterDataCtrlEvents {
struct NotifyModifyCharacterDataEvent;
}

// The player's stores as the server keeps them. Fixed stores sell what the table StoreBase lists for their location.
// Other stores offer some of their goods, and change the offer after a while or for a price.
class StoreController final : public VurHotfixFramework::ControllerBase {
public:
    enum Location { Mall = 1, Guild = 2, Arena = 3, Mystery = 4, Competition = 5, DropExchange = 6, PointExchange = 7 };
    using Grids = std::vector<std::shared_ptr<const Msg::RandomStoreGrid>>;

    void Init() override;
    void Reset() override;

    // ---- The fixed stores
    std::vector<const ::StoreBase*> MyStorBase(int shopLocation) const;
    const ::StoreBase* GetStorBase(int shopLocation, int goodsId) const;  // the first row with this item, or null
    int BuyCount(int index) const { return mBuyCounts.Get(index); }  // purchases of a row since its store was refreshed
    int64_t NextGameStoreTime = 0;

    // ---- The stores whose goods change
    struct Offers {
        Grids grids;
        std::shared_ptr<const Shop> goods;  // grids name goods by their places in this shop
        int64_t nextRefreshTime = 0;
        int refreshNum = 0;          // paid refreshes so far
        int cost = 0, costType = 0;  // the price of the next refresh
    };
    const Offers& RandomStore() const { return mRandom; }
    int GridNum = 0;  // number of unlocked cells of the random store
    const Offers& ExchangeStore() const { return mExchange; }
    const Offers& FarmStore() const { return mFarm; }  // its grids name rows of FarmStoreBase

    // ---- Requests
    void ReqStoreInfo();
    // Buys from a fixed store. Returns false, and tells the player, while an earlier purchase there is unanswered.
    bool ReqStoreBuy(int index);
    bool ReqStoreBuyWithNum(int index, int goodsNum);
    bool IsBuying() const { return mBuying.IsWaiting(); }
    void ReqRandomStoreInfo();
    void ReqRandomStoreBuy(int index);
    void ReqRandomStoreRefresh();
    void ReqRandomStoreOpenGrid();
    void ReqFarmStoreInfo();
    void ReqFarmStoreInfoChange();
    void ReqFarmStoreBuy(int id, int num);
    void ReqRandomExchangeStoreInfo();
    void ReqRandomExchangeStoreChange();
    void ReqRandomExchangeStoreBuyWithNum(int index);

private:
    struct Replies;
    void SetRandomStore(int id);  // id: a row of RandomStoreBase
    void OnCharacter(const CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent& event);

    Dictionary<int, int> mBuyCounts;
    Offers mRandom, mExchange, mFarm;
    SendOnce mBuying{SendOnce::Tells::AtOnce};
};

}  // namespace VurHotfixRunTime
