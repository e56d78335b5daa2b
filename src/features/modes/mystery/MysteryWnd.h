#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// A chapter's mystery realm: its floors, its shop and its ranking.
class MysteryWnd final : public TabWindowBase {
public:
    // Takes the realm's row of BattleBase, the tab to show, and what to do when the window closes.
    void InitData(int realm, int tab, std::function<void()> closed);

protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
    void BeforeClose() override;

private:
    int MysteryId = 0;
    std::function<void()> mClosed;
};

class MysteryWnd_Shop final : public FixedShop {
public:
    MysteryWnd_Shop() : FixedShop(StoreController::Mystery) {}
};

}  // namespace VurHotfixRunTime
