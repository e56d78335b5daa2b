#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"

namespace VurHotfixRunTime {

// Shows the pack that goes along on a run. A touch puts an item back into the main bag, a long touch shows its tip.
class PackBagWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mBag.Clear(); }

private:
    void RefreshBagUI();
    ItemList mBag;
};

}  // namespace VurHotfixRunTime
