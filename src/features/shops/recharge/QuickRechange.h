#pragma once
#include "features/shops/recharge/Pay.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"

namespace VurHotfixRunTime {

// Asks how many of an offer the player wants to pay for.
class QuickRechange final : public WindowBase {
public:
    QuickRechange() { SetWindowType(EWindowType::Tips); }
    void InitData(const PaidOffer& offer) { mOffer = offer; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    int64_t Price() const { return int64_t{mCount.Count()} * mOffer.batch->price; }
    void OnBuy() const;

    PaidOffer mOffer;
    CountPicker mCount;
};

}  // namespace VurHotfixRunTime
