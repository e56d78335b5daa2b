#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/RowItems.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

struct RechargeStoreBase;

namespace VurHotfixRunTime {

// The page of packs that each player can get only a few times; one pack is free.
class WelfareWnd_LimitGift final : public WindowBase {
protected:
    void AfterInit() override { mGifts.Use(Find("GiftView")); }
    void AfterShow() override;
    void BeforeClose() override { mItems.Clear(); }

private:
    void RefrenshData();
    void ShowGift(engine::Node* cell, const ::RechargeStoreBase& row);

    Rows mGifts;
    RowItems mItems;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
