#include "features/inventory/QuickSellWnd.h"

#include "rules/SoldPrice.h"
#include "tables/catalogue/Items.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<QuickSellWnd, WindowBase>();
const SampleWindow<QuickSellWnd> sSample{[] {
    auto item = std::make_shared<ItemData>();
    item->Init(106001, 30);
    AskToSell(item, [](int) { return true; });
}};

}  // namespace

void AskHowManyToSell(const std::shared_ptr<ItemData>& item, Sell sell) {
    if (!item->ItemBase) return;  // nobody knows the price of an item that no row describes
    Game::WindowsMgr().ShowWindow<QuickSellWnd>(item, std::move(sell));
}

void AskToSell(const std::shared_ptr<ItemData>& item, Sell sell) {
    item->Count < 2 ? void(sell(1)) : AskHowManyToSell(item, std::move(sell));
}

void QuickSellWnd::InitData(std::shared_ptr<ItemData> itemData, Sell sell) {
    mItemData = std::move(itemData);
    mSell = std::move(sell);
}

void QuickSellWnd::AfterInit() {
    m_itemBox.InitElem(Find("Item"));
    mCount.Use(gameObject());
    mCount.OnChange([this](int count) { SetText("CostText", std::to_string(SoldPrice(*mItemData) * count)); });
    RegisterEventClick("Button_Mid", [this] { Confirm(); });
    for (const char* button : {"Button_Cancel", "Button_Cloese"}) RegisterEventClick(button, [this] { Close(); });
}

void QuickSellWnd::AfterShow() {
    m_itemBox.RefreshByData(mItemData);
    const auto* currency = ItemBaseManager::instance().Find(SoldCurrency(*mItemData->ItemBase));
    SetIcon("CostIcon", EIconType::Item, currency ? currency->smallIcon : "");
    mCount.Show(0, mItemData->Count, 1);
}

void QuickSellWnd::BeforeClose() { m_itemBox.Clear(); }

void QuickSellWnd::Confirm() {
    const int count = mCount.Count();
    if (count > 0 && mSell(count)) Close();
}

}  // namespace VurHotfixRunTime
