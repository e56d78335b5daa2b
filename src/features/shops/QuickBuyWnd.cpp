#include "features/shops/QuickBuyWnd.h"

#include "features/shops/StoreController.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<QuickBuyWnd, WindowBase>();
static const SampleWindow<QuickBuyWnd> sSample{[] {
    const auto goods = std::make_shared<ShopData>();
    goods->Init(*Game::Get<StoreController>().MyStorBase(StoreController::Mystery).front(), 0);
    Game::WindowsMgr().ShowWindow<QuickBuyWnd>(goods);
}};

static int64_t Affordable(const ShopData::Price& price) {
    return price.cost > 0 ? Rules::CountOwned(price.currency) / price.cost : 0;
}

void QuickBuyWnd::AfterInit() {
    mItem.InitElem(Find("Item"));
    mCount.Use(gameObject());
    mCount.OnChange([this](int count) { SetText("CostText", int64_t{count} * mGoods->NextPrice().cost); });
    mCount.OnTooMany([this] { OnTooMany(); });
    RegisterEventClick("Button_Mid", [this] { OnBuy(); });
    for (const char* button : {"Button_Cancel", "Button_Cloese"}) RegisterEventClick(button, [this] { Close(); });
}

void QuickBuyWnd::AfterShow() {
    constexpr int64_t kMostAtOnce = 999;
    if (!mGoods || !mGoods->storeBase) return Close();
    const ShopData::Price price = mGoods->NextPrice();
    const auto* money = ItemBaseManager::instance().Find(price.currency);
    mItem.RefreshByData(mGoods);
    SetIcon("CostIcon", EIconType::Item, money ? money->icon : "");
    const auto most = std::min<int64_t>({Affordable(price), mGoods->Left(), kMostAtOnce});
    mCount.Show(0, std::max(static_cast<int>(most), 1), 1);
}

void QuickBuyWnd::OnTooMany() const {
    constexpr int kLimit = 13505, kTooPoor = 30026;
    const ShopData::Price price = mGoods->NextPrice();
    const auto* money = ItemBaseManager::instance().Find(price.currency);
    if (mCount.Count() >= mGoods->Left()) return TipsWnd::ShowText(kLimit);
    if (mCount.Count() >= Affordable(price)) TipsWnd::ShowText(kTooPoor, money ? money->name : "");
}

void QuickBuyWnd::OnBuy() {
    if (mCount.Count() < 1) return;
    if (Game::Get<StoreController>().ReqStoreBuyWithNum(mGoods->storeBase->id, mCount.Count())) Close();
}

}  // namespace VurHotfixRunTime
