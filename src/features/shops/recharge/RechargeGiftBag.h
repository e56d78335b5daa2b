#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Sells gift packs for real money.
class RechargeGiftBag final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_GiftBag"; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    Rows mGifts;
};

}  // namespace VurHotfixRunTime
