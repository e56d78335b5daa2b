#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CountPicker.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// How many of an item to sell; AskToSell.h opens it.
class QuickSellWnd final : public WindowBase {
public:
    using CallBack = std::function<void(int count)>;
    void InitData(std::shared_ptr<ItemData> itemData, CallBack callBack);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Confirm();

    std::shared_ptr<ItemData> mItemData;
    CallBack m_callBack;
    ItemBox m_itemBox;
    CountPicker mCount;
};

}  // namespace VurHotfixRunTime
