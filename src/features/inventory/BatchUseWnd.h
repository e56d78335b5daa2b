#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Uses several items out of one cell of the main bag at once. Stays open until the cell is empty.
class BatchUseWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "BatchUseWnd"; }
    void InitData(int index) { mIndex = index; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void Use();

    int mIndex = -1;
    ItemBox mItem;
    CountPicker mCount;
    WaitButton mWait;
    int mUsing = 0;  // how many pieces were requested to be used, until they are gone
};

}  // namespace VurHotfixRunTime
