#include "features/inventory/ExpansionBuyWnd.h"

#include "features/inventory/BagController.h"
#include "features/inventory/BagSize.h"
#include "features/inventory/BagWndEvent.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<ExpansionBuyWnd, WindowBase>();

void ExpansionBuyWnd::AfterInit() {
    mCount.Use(gameObject());
    mCount.OnChange([this](int count) { SetText("CostText", std::to_string(BagSize::Price(count))); });
    RegisterEventClick("Button_Mid", [this] { Buy(); });
    for (const char* button : {"Button_Cancel", "Button_Cloese"}) RegisterEventClick(button, [this] { Close(); });
}

void ExpansionBuyWnd::AfterShow() {
    Listen<BagWndEvent::BagData>(&ExpansionBuyWnd::Refresh);
    Refresh();
}

void ExpansionBuyWnd::Refresh() {
    const auto* currency = ItemBaseManager::instance().Find(BagSize::Currency());
    SetIcon("CostIcon", EIconType::Item, currency ? currency->icon : "");
    SetText("CurSizeText", CommonHelper::Format(210, BagSize::Used(), BagSize::Now()));
    mCount.Show(0, BagSize::Room());
}

void ExpansionBuyWnd::Buy() {
    constexpr int kTooPoor = 50, kLargest = 12113;
    const int count = mCount.Count();
    if (BagSize::Room() < 1) return TipsWnd::ShowText(kLargest);
    if (count < 1) return;
    const bool canPay = Rules::CountOwned(BagSize::Currency()) >= BagSize::Price(count);
    if (!canPay) TipsWnd::ShowText(kTooPoor);
    if (!canPay || Game::Get<BagController>().ReqBagExpand(count)) Close();
}

}  // namespace VurHotfixRunTime
