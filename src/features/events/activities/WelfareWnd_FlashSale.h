#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

struct RechargeStore2Base;

namespace Msg {
struct ActStoreItem;
}

namespace VurHotfixRunTime {

// The page of the flash sale: packs for gold, and a free one.
class WelfareWnd_FlashSale final : public WindowBase {
protected:
    void AfterInit() override { mGoods.Use(Find("GiftView")); }
    void AfterShow() override;
    void BeforeClose() override { mQuestion = nullptr; }

private:
    void Refresh();
    void ShowGift(engine::Node* cell, const Msg::ActStoreItem& goods);
    void Buy(const ::RechargeStore2Base& row, int left);

    Rows mGoods;
    WaitButton mBuy;
    std::shared_ptr<const void> mQuestion;  // asks whether the player is sure to buy; closes with this page
};

}  // namespace VurHotfixRunTime
