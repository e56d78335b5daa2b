#pragma once
#include "ui/items/ItemData.h"

struct FarmStoreBase;
struct RandomExchangeStoreBase;
struct RandomStoreBase;
struct StoreBase;

namespace VurHotfixRunTime {

// The goods from which a store makes changing offers. The server names goods by their place in this list.
struct Shop {
    struct Goods {
        int goodsId = 0;  // row of ItemBase
        int goodsNum = 0;
        int currency = 0;
        int cost = 0;       // before the discount
        int discount = 10;  // tenths of the cost that are paid
        bool operator==(const Goods&) const = default;
    };
    std::vector<Goods> goods;

    // Returns the goods for a character's class; null for a unit that is no character.
    static std::shared_ptr<const Shop> Of(const RandomStoreBase& row, int unitId);
    static std::shared_ptr<const Shop> Of(const RandomExchangeStoreBase& row);
};

// One entry of a store as windows show it: an item with its price.
class ShopData final : public ItemData {
public:
    void Init(const ::StoreBase& row, int buyCount);
    // index: the place in the shop, which becomes the item's Index
    void Init(const Shop& shop, int index);
    void Init(const FarmStoreBase& row);

    struct Price {
        int currency = 0;
        int cost = 0;
    };
    Price NextPrice() const;
    bool IsSoldOut() const { return Left() == 0; }
    int Left() const;  // how often the goods can still be bought

    const ::StoreBase* storeBase = nullptr;  // set for the goods of a fixed store
    int BuyCount = 0;
    Shop::Goods Offer;
};

// Returns the price after `times` purchases or refreshes; the last price holds for all later ones. Null without prices.
template <class Price>
const Price* PriceAfter(const std::vector<Price>& prices, int times) {
    if (prices.empty()) return nullptr;
    return &prices[std::min(static_cast<size_t>(std::max(times, 0)), prices.size() - 1)];
}

}  // namespace VurHotfixRunTime
