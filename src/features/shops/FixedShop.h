#pragma once
#include "features/shops/StoreController.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// A store that always sells the same: its goods in the list "ShopView", and what the player has of its money. Each
// store is a class of its own with its template, and says which one it is:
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
    // How many of its goods the player may buy by now; those behind them are locked.
    virtual int OpenGoods() const { return std::numeric_limits<int>::max(); }

private:
    void RefreshShopView();
    void RefreshMoney();
    void OnBuy(const ::StoreBase& row);

    const StoreController::Location mLocation;
    Rows mGoods;
};

}  // namespace VurHotfixRunTime
