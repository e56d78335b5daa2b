#include "ui/rewards/ItemDetailsWnd.h"

#include "framework/registry/Registry.h"
#include "startup/log/Logger.h"
#include "ui/widgets/PressAndHold.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ItemDetailsWnd, WindowBase>();

void ItemDetailsWnd::AfterInit() {
    mItems = ItemBoxes(Find("ItemView"), Find("Item"));
    RegisterEventClick("Close", [this] { Close(); });
    OnPressOutside(Find("Bg"), [this] { Close(); });
}

void ItemDetailsWnd::AfterShow() {
    if (ItemDataList.empty()) {
        Logger::LogError("无奖励");
        Close();
        return;
    }
    mItems.Show(ItemDataList);
}

void ItemDetailsWnd::BeforeClose() {
    ItemDataList.clear();
    mItems.Clear();
}

}  // namespace VurHotfixRunTime
