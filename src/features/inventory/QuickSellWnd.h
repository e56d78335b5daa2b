#pragma once
#include "features/inventory/AskToSell.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Asks how many of an item to sell; AskToSell.h opens this window.
class QuickSellWnd final : public WindowBase {
public:
    void InitData(std::shared_ptr<ItemData> itemData, Sell sell);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Confirm();

    std::shared_ptr<ItemData> mItemData;
    Sell mSell;
    ItemBox m_itemBox;
    CountPicker mCount;
};

}  // namespace VurHotfixRunTime
