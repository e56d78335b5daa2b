#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The town's shop building: the trader, the exchange, and stores that can also be opened from other features.
class Building_ShopWnd final : public TabWindowBase {
protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
};

class Building_MysteryShopWnd final : public FixedShop {
public:
    Building_MysteryShopWnd() : FixedShop(StoreController::Mystery) {}
    const char* BundleName() const override { return "MysteryWnd_Shop2.0"; }
};

class Building_ArenaShopWnd final : public FixedShop {
public:
    Building_ArenaShopWnd() : FixedShop(StoreController::Arena) {}
    const char* BundleName() const override { return "ArenaWnd_Shop2.0"; }

protected:
    int UnlockedCount() const override;
};

class Building_CompetitionShopWnd final : public FixedShop {
public:
    Building_CompetitionShopWnd() : FixedShop(StoreController::Competition) {}
    const char* BundleName() const override { return "CompetitionWnd_Shop2.0"; }
};

class Building_GuildShopWnd final : public FixedShop {
public:
    Building_GuildShopWnd() : FixedShop(StoreController::Guild) {}
    const char* BundleName() const override { return "GuildWnd_Shop2.0"; }
};

}  // namespace VurHotfixRunTime
