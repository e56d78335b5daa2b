#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The arena: its fights, its shop and its ranking.
class ArenaWnd final : public TabWindowBase {
public:
    // Without a tab it opens where it was last sent to.
    void InitData(int tab) { mOpenIndex = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;

private:
    int mOpenIndex = 0;
};

// Higher ranks unlock more of its goods.
class ArenaShopWnd final : public FixedShop {
public:
    ArenaShopWnd() : FixedShop(StoreController::Arena) {}
    const char* BundleName() const override { return "ArenaWnd_Shop"; }

protected:
    int OpenGoods() const override;
};

}  // namespace VurHotfixRunTime
