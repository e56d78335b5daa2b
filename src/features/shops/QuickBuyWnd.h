#pragma once
#include "features/shops/Shop.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Asks how many the player wants of goods that always cost the same, and buys them.
class QuickBuyWnd final : public WindowBase {
public:
    QuickBuyWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(std::shared_ptr<ShopData> goods) { mGoods = std::move(goods); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItem.Clear(); }

private:
    void OnTooMany() const;
    void OnBuy();

    std::shared_ptr<ShopData> mGoods;
    ItemBox mItem;
    CountPicker mCount;
};

}  // namespace VurHotfixRunTime
