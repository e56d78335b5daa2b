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
    if (mRewardItemData.empty()) return;
    mItem.Show(std::span(mRewardItemData).first(1));
    const ItemBox* box = mItem.Get(0);
    SetText("NameText", box ? box->ItemData->ItemBase->name : "");
}

void DailySignRewardWnd::BeforeClose() {
    mRewardItemData.clear();
    mItem.Clear();
}

}  // namespace VurHotfixRunTime
