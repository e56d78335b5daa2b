#include "features/shops/Shop.h"

#include "rules/Discount.h"
#include "tables/catalogue/Stores.h"

namespace VurHotfixRunTime {

std::shared_ptr<const Shop> Shop::Of(const RandomStoreBase& row, int unitId) {
    static const std::map<int, RandomStoreBase::OfficersShop RandomStoreBase::*> sShops{
        {1010, &RandomStoreBase::Goods1010}, {1020, &RandomStoreBase::Goods1020}, {1030, &RandomStoreBase::Goods1030},
        {1040, &RandomStoreBase::Goods1040}, {1050, &RandomStoreBase::Goods1050}, {1060, &RandomStoreBase::Goods1060},
        {1070, &RandomStoreBase::Goods1070}, {1080, &RandomStoreBase::Goods1080}, {1090, &RandomStoreBase::Goods1090}};
    const auto found = sShops.find(unitId);
    if (found == sShops.end()) return nullptr;
    auto shop = std::make_shared<Shop>();
    for (const auto& one : (row.*found->second).Shop)
        shop->goods.push_back({one.goodsId, one.goodsNum, one.currency, one.cost, one.discount});
    return shop;
}

std::shared_ptr<const Shop> Shop::Of(const RandomExchangeStoreBase& row) {
    auto shop = std::make_shared<Shop>();
    for (const auto& one : row.CommodityPools.exchangeShop)
        shop->goods.push_back({one.Id, one.Num, one.currency, one.cost, one.discount});
    return shop;
}

void ShopData::Init(const ::StoreBase& row, int buyCount) {
    ItemData::Init(row.goodsID);
    storeBase = &row;
    BuyCount = buyCount;
    Count = row.nums;
}

void ShopData::Init(const Shop& shop, int index) {
    Offer = shop.goods.at(static_cast<size_t>(index));
    ItemData::Init(Offer.goodsId);
    Count = Offer.goodsNum;
    Index = index;
}

void ShopData::Init(const FarmStoreBase& row) {
    Offer = {row.goodsID, row.nums, row.price.itemId, row.price.num};
    ItemData::Init(row.goodsID);
    Count = row.nums;
    Index = row.id;
}

ShopData::Price ShopData::NextPrice() const {
    if (!storeBase) return {Offer.currency, static_cast<int>(Discounted(Offer.cost, Offer.discount))};
    const auto* price = PriceAfter(storeBase->price.price, BuyCount);
    return price ? Price{price->currency, price->cost} : Price{};
}

int ShopData::Left() const {
    if (!storeBase || storeBase->LimitNum <= 0) return std::numeric_limits<int>::max();
    return std::max(storeBase->LimitNum - BuyCount, 0);
}

}  // namespace VurHotfixRunTime
