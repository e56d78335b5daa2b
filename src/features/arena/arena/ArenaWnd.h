#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The arena: its fights, its shop and its ranking.
class ArenaWnd final : public TabWindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
};

// The arena's shop: higher ranks unlock more of its goods.
class ArenaShopWnd final : public FixedShop {
public:
    ArenaShopWnd() : FixedShop(StoreController::Arena) {}
    const char* BundleName() const override { return "ArenaWnd_Shop"; }

protected:
    int UnlockedCount() const override;
};

}  // namespace VurHotfixRunTime
