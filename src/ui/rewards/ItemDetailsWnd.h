#pragma once
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

// Shows what a reward box holds: ShowWindow<ItemDetailsWnd>(row->CommonItems.data). A touch outside closes it.
class ItemDetailsWnd final : public WindowBase {
public:
    ItemDetailsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(const std::vector<RewardBase::ItemData>& itemDataList) { ItemDataList = itemDataList; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    ItemBoxes mItems;
    std::vector<RewardBase::ItemData> ItemDataList;
};

}  // namespace VurHotfixRunTime
