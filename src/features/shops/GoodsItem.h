#pragma once
#include "engine/Component.h"
#include "features/shops/Shop.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// The cell that shows what a store sells: the item with its tip, the price, how often it may still be bought. It fills
// a node made from the shared template GoodsCell, or any other with children of the same names.
//
//   GoodsItem::Of(cell).RefreshGoodsByData(row, stores.BuyCount(row.id));
class GoodsItem final : public engine::Component, IconOwner {
public:
    static GoodsItem& Of(engine::Node* cell);
    // Shows goods of a fixed store that were bought `buyCount` times.
    void RefreshGoodsByData(const ::StoreBase& row, int buyCount);
    // Shows goods that the server offers; canBuy: they are not sold yet. Null shows an empty shelf.
    void Refresh(std::shared_ptr<ShopData> goods, bool canBuy);

    std::unique_ptr<engine::Component> Copy() const override { return std::make_unique<GoodsItem>(); }
    void OnDisable() override;

private:
    void Clear();
    void SetText(const char* name, const std::string& text);
    void ShowDiscount();
    void ShowQuota();

    ItemBox mItem;
    std::shared_ptr<ShopData> mGoodsData;
};

}  // namespace VurHotfixRunTime
