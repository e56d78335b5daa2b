#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Uses several of what lies in a cell of the main bag, again and again until it is empty.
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
};

}  // namespace VurHotfixRunTime
