#pragma once
#include "features/shops/RolledShop.h"

namespace VurHotfixRunTime {

// Sells seeds and other things for the farm, for copper, gold and what the farm yields.
class FarmShopWnd final : public RolledShop {
protected:
    const StoreController::Offers& Store() const override;
    void ReqRefresh() const override;
    void ReqBuy(int index) const override;
    std::shared_ptr<ShopData> GoodsAt(int index) const override;
    void OnTimeUp() override;
    void AfterInit() override;
    void AfterShow() override;

private:
    void RefreshOwned();

    Rows mOwned;
};

}  // namespace VurHotfixRunTime
