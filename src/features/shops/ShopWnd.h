#pragma once
#include "features/shops/RolledShop.h"

namespace VurHotfixRunTime {

namespace StoreWndEvent {
struct RandomStoreOpenGridEvent;
struct RandomStoreRefreshEvent;
}  // namespace StoreWndEvent

// The travelling trader. Some of his shelves are locked; the next one is unlocked for a price.
class ShopWnd final : public RolledShop {
protected:
    const StoreController::Offers& Store() const override;
    void ReqRefresh() const override;
    void ReqBuy(int index) const override;
    int CardCount() const override;
    int UnlockedCount() const override;
    void ShowLock(engine::Node* card, int place) override;
    void AfterShow() override;

private:
    void OnStoreGrids();
    void OnRefresh(const StoreWndEvent::RandomStoreRefreshEvent& event);
    void OnOpenLock(const StoreWndEvent::RandomStoreOpenGridEvent& event);
    void OnOpenLockBtn();

    WaitButton mOpening;
    bool mIsFilling = false;  // waits for the goods of a shelf that was just unlocked
};

}  // namespace VurHotfixRunTime
