#include "features/inventory/BatchUseWnd.h"

#include "features/inventory/BagController.h"
#include "features/inventory/BagSize.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "ui/Window.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<BatchUseWnd, WindowBase>();
const SampleWindow<BatchUseWnd> sSample{1};

constexpr int kMostAtOnce = 10;
constexpr int kTooMany = 842, kTooLarge = 12113;  // ids of texts

bool IsSack(const ItemData& item) {
    constexpr int kGrowsTheBag = 2;
    return item.MainType() == static_cast<int>(ItemMainType::Potion) && item.SubType() == kGrowsTheBag;
}

}  // namespace

void BatchUseWnd::AfterInit() {
    mItem.InitElem(Find("Item"));
    mCount.Use(gameObject());
    mCount.OnTooMany([this] {
        if (mItem.ItemData && mItem.ItemData->Count > kMostAtOnce) TipsWnd::ShowText(kTooMany);
    });
    RegisterEventClick("Button_Mid", [this] { Use(); });
    for (const char* button : {"Button_Cancel", "Button_Cloese"}) RegisterEventClick(button, [this] { Close(); });
}

void BatchUseWnd::AfterShow() {
    Listen<BagWndEvent::BagData>(&BatchUseWnd::Refresh);
    Listen<BagWndEvent::BagUpdateData>(&BatchUseWnd::Refresh);
    Refresh();
}

void BatchUseWnd::BeforeClose() {
    mItem.Clear();
    mUsing = 0;
}

// Shows the item in the cell. The number that the player has chosen stays until he has used so many; then the largest
// one stands there again. Closes the window if the cell is empty, or holds another item.
void BatchUseWnd::Refresh() {
    const auto item = Game::Get<BagController>().GetBagItem(Msg::BagTag::Box, mIndex);
    if (!item || (mItem.ItemData && mItem.ItemData->ID() != item->ID())) return Close();
    const auto former = mItem.ItemData;
    const bool isUsed = former && item->Count < former->Count && std::exchange(mUsing, 0) == mCount.Count();
    mItem.RefreshByData(item);
    const int most = std::min(item->Count, kMostAtOnce);
    mCount.Show(1, most, former && !isUsed ? mCount.Count() : most);
}

void BatchUseWnd::Use() {
    const auto item = mItem.ItemData;
    if (!item || !mWait.CheckReady()) return;
    if (IsSack(*item) && BagSize::Room() < mCount.Count()) return TipsWnd::ShowText(kTooLarge);
    const int count = mCount.Count();
    const bool isSent = mWait.Press([&] { Game::Get<BagController>().ReqBagUseItem(Msg::BagTag::Box, mIndex, count); });
    mUsing = isSent ? count : 0;
}

}  // namespace VurHotfixRunTime
