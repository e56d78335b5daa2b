#pragma once
#include "features/shops/StoreController.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// A store that always sells the same goods. It lists them in "ShopView", and shows in "Money" how much the player has
// of their currency. Each store is a class with a template of its own, and passes its StoreController::Location:
//
//   class MysteryWnd_Shop final : public FixedShop {
//   public:
//       MysteryWnd_Shop() : FixedShop(StoreController::Mystery) {}
//   };
class FixedShop : public WindowBase {
protected:
    explicit FixedShop(StoreController::Location location) : mLocation(location) {}
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    // Returns how many of the goods the player may buy by now; those behind them are locked.
    virtual int UnlockedCount() const { return std::numeric_limits<int>::max(); }

private:
    void RefreshShopView();
    void RefreshMoney();
    void OnBuy(const ::StoreBase& row);

    const StoreController::Location mLocation;
    Rows mGoods;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to buy; closes with this window
};

}  // namespace VurHotfixRunTime
