#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

struct RechargeStoreBase;

namespace VurHotfixRunTime {

// Packs of which everybody gets only so many; one of them is free.
class WelfareWnd_LimitGift final : public WindowBase {
protected:
    void AfterInit() override { mGifts.Use(Find("GiftView")); }
    void AfterShow() override;
    void BeforeClose() override { mItems.clear(); }

private:
    void RefrenshData();
    void ShowGift(engine::Node* cell, const ::RechargeStoreBase& row);

    Rows mGifts;
    std::map<engine::Node*, ItemBoxes> mItems;  // of each row
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
