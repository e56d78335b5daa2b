#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The competition: the way to an opponent, its shop and its ranking.
class CompetitionWnd final : public TabWindowBase {
public:
    void InitData(int tab) { ChildWndIndex = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnClose();

    int ChildWndIndex = 0;
};

class CompetitionWnd_Shop final : public FixedShop {
public:
    CompetitionWnd_Shop() : FixedShop(StoreController::Competition) {}
};

}  // namespace VurHotfixRunTime
