#include "ui/shared/ItemDetailsWnd.h"

#include "engine/RectTransform.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "framework/Registry.h"
#include "startup/Logger.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ItemDetailsWnd, WindowBase>();

void ItemDetailsWnd::AfterInit() {
    mBgMaskRect = Find<engine::RectTransform>("Bg");
    mItems = ItemBoxes(Find("ItemView"), Find("Item"));
    RegisterEventClick(Find("Close"), [this] { Close(); });
}

void ItemDetailsWnd::AfterShow() {
    if (ItemDataList.empty()) {
        Logger::LogError("无奖励");
        Close();
        return;
    }
    mItems.Show(ItemDataList);
}

void ItemDetailsWnd::Update(float deltaTime) {
    if (!engine::Input::PointerDown()) return;
    const auto place = engine::Canvas::ScreenToLocal(mBgMaskRect->node(), engine::Input::PointerPosition());
    if (place && !mBgMaskRect->LocalRect().Contains(*place)) Close();
}

void ItemDetailsWnd::BeforeClose() {
    ItemDataList.clear();
    mItems.Clear();
}

}  // namespace VurHotfixRunTime
