#include "features/inventory/PackBagWnd.h"

#include "features/inventory/BagController.h"
#include "features/inventory/BagItems.h"
#include "features/inventory/BagWndEvent.h"
#include "features/inventory/LoopBagItem.h"
#include "protocol/Bag.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

static const auto sType = Describe<PackBagWnd, WindowBase>();

void PackBagWnd::AfterInit() {
    mBag.Use(Find("BagView"));
    mBag.OnClick([](ItemBox& box) {
        Game::Get<BagController>().ReqBagClickMove(BagTag::Pack, BagTag::Box, box.ItemData->Index, false);
    });
    mBag.OnHold(1, [](ItemBox& box) { LoopBagItem::ShowItemTips(box.ItemGo, box.ItemData, BagTag::Pack); });
}

void PackBagWnd::AfterShow() {
    Listen<BagWndEvent::BagUpdateData>(&PackBagWnd::RefreshBagUI);
    Listen<BagWndEvent::BagData>(&PackBagWnd::RefreshBagUI);
    RefreshBagUI();
}

void PackBagWnd::RefreshBagUI() {
    const auto items = BagItems(BagTag::Pack);
    const auto held = std::ranges::count_if(items, [](const auto& item) { return item != nullptr; });
    SetText("Size", CommonHelper::Format(210, held, items.size()));
    mBag.Show(items);
}

}  // namespace VurHotfixRunTime
