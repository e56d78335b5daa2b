#pragma once
#include "features/shops/RolledShop.h"

namespace VurHotfixRunTime {

// What is paid with things, the recruits' tokens above all.
class ConscriptShopWnd final : public RolledShop {
protected:
    const StoreController::Offers& Store() const override;
    void ReqRefresh() const override;
    void ReqBuy(int index) const override;
    void AfterShow() override;

private:
    void OnStoreInfo();
    static void OnSeen();  // no red dot calls for these goods any more
};

}  // namespace VurHotfixRunTime
