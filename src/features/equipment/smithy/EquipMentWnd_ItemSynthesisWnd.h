#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Turns chips into what they are chips of: once, or as often as they last.
class EquipMentWnd_ItemSynthesisWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "ItemSynthesisWnd"; }
    void InitData(int chip) { mChip = chip; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItem.Clear(); }

private:
    void Refresh();
    void Make(int64_t times);
    int64_t Possible() const;  // times

    int mChip = 0;
    int mNeeded = 0;  // for one
    ItemBox mItem;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
