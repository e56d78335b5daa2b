#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// Makes items out of their chips: one, or as many as the chips allow.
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
    int64_t MaxCount() const;  // how many items the chips allow

    int mChip = 0;
    int mNeeded = 0;  // chips for one item
    ItemBox mItem;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
