#pragma once
#include "features/shops/FixedShop.h"
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The competition's window: the search for an opponent, the shop and the ranking.
class CompetitionWnd final : public TabWindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;

private:
    void OnClose();
};

class CompetitionWnd_Shop final : public FixedShop {
public:
    CompetitionWnd_Shop() : FixedShop(StoreController::Competition) {}
};

}  // namespace VurHotfixRunTime
