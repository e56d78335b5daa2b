#pragma once
#include "features/shops/RolledShop.h"

namespace VurHotfixRunTime {

// Sells goods for items, mostly for the recruits' tokens.
class ConscriptShopWnd final : public RolledShop {
protected:
    const StoreController::Offers& Store() const override;
    void ReqRefresh() const override;
    void ReqBuy(int index) const override;
    void AfterShow() override;

private:
    void OnStoreInfo();
    static void OnSeen();  // clears the red dot for these goods
};

}  // namespace VurHotfixRunTime
