/*
 * Shows the first of the items handed to InitData and drops them on closing, so InitData has to
 * come before each showing.
 */
#include "features/events/welfare/DailySignRewardWnd.h"

#include "protocol/Items.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<DailySignRewardWnd, WindowBase>();

void DailySignRewardWnd::AfterInit() {
    mItem = ItemBoxes(Find("RewardList"));
    RegisterEventClick("Button_Mid", [this] { Close(); });
}

void DailySignRewardWnd::AfterShow() {
    // first(1) below needs at least one item.
    if (mRewardItemData.empty()) return;
    mItem.Show(std::span(mRewardItemData).first(1));
    const ::ItemBase* row = mItem.Get(0)->ItemData->ItemBase;
    // An item without a table row gets an empty name.
    SetText("NameText", row ? row->name : "");
}

void DailySignRewardWnd::BeforeClose() {
    mRewardItemData.clear();
    mItem.Clear();
}

}  // namespace VurHotfixRunTime
