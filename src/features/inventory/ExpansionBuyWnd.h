#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"

namespace VurHotfixRunTime {

// Buys more cells for the main bag.
class ExpansionBuyWnd final : public WindowBase {
public:
    ExpansionBuyWnd() { SetWindowType(EWindowType::Tips); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void Buy();

    CountPicker mCount;
};

}  // namespace VurHotfixRunTime
