#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Sells the two cards: one lasts for ever, one for a month at a time.
class RechargeCardWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "RechargeWnd_Card"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshUI();
    void RefreshSeven();
    void RefreshThirty();

    ItemBoxes mSevenRew, mThirtyRew;
};

}  // namespace VurHotfixRunTime
