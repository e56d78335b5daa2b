#include "features/shops/BuyingTipsWnd.h"

#include "features/shops/Buying.h"
#include "features/shops/BuyingTipsController.h"
#include "features/shops/StoreController.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"
#include "ui/shared/Checks.h"
#include "ui/tips/TipsHelper.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<BuyingTipsWnd, WindowBase>();
const SampleWindow<BuyingTipsWnd> sSample{[] { Game::Get<BuyingTipsController>().UseItems(102002, 3, {}); }};

// Ids of texts.
constexpr int kTooPoor = 722, kNoRoom = 12109, kBuy = 845, kUse = 846, kForCopper = 12117, kSoldOut = 13505;

BuyingTipsController& Tips() { return Game::Get<BuyingTipsController>(); }

// Returns how much copper a piece of gold brings.
int64_t Proportion() {
    constexpr int kRate = 79, kUsual = 1000;
    const int rate = CommonHelper::GetNumber(kRate, kUsual);
    return rate > 0 ? rate : kUsual;
}

}  // namespace

void BuyingTipsWnd::InitData(const ::ItemBase* item, int64_t needed) {
    UseItemBase = item;
    mNeeded = needed;
}

void BuyingTipsWnd::AfterInit() {
    mItem.InitElem(Find("Item"));
    RegisterEventClick("Item", [this] {
        if (mItem.ItemData) TipsHelper::ShowItemTips(mItem.ItemGo, mItem.ItemData, OpenBuildingType::Store);
    });
    RegisterEventClick("Button_Use", [this] { mWait.Press([&] { Tips().UseItem(); }); });
    RegisterEventClick("Button_Close", [this] { Close(); });
    OnPressOutside(Find("Bg"), [this] { Close(); });
}

void BuyingTipsWnd::AfterShow() {
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&BuyingTipsWnd::Close);  // the window would cover the skills
    Refresh();
}

void BuyingTipsWnd::Refresh() {
    const int64_t held = Rules::CountOwned(UseItemBase->itemId), missing = mNeeded - held;
    if (UseItemBase->itemId == KnownItem::Copper) return ShowCopper(missing);
    missing > 0 ? ShowPurchase(missing) : ShowUse();
    ShowItem(CommonHelper::Format(210, held, mNeeded));
}

void BuyingTipsWnd::BeforeClose() {
    mItem.Clear();
    Tips().Dispose();
}

void BuyingTipsWnd::ShowItem(const std::string& number) {
    auto item = std::make_shared<ItemData>();
    item->Init(UseItemBase->itemId);
    mItem.RefreshByData(item);
    mItem.SetNumText(number);
}

void BuyingTipsWnd::ShowPrice(int currency, int64_t price, std::function<void()> buy) {
    const auto* row = ItemBaseManager::instance().Find(currency);
    if (!row) Logger::LogErrorFormat("can not find ItemBaseManager ID={0}", currency);
    SetActive("Price", true);
    SetActive("Button_Buy", true);
    SetActive("Button_Use", false);
    SetIcon("CostIcon", EIconType::Item, row ? row->smallIcon : "");
    SetText("Text_Cost", std::to_string(price));
    RegisterEventClick("Button_Buy", [this, currency, price, buy = std::move(buy)] {
        if (Rules::CountOwned(currency) < price) return TipsWnd::ShowText(kTooPoor);
        if (!HasRoomFor(UseItemBase)) return TipsWnd::ShowText(kNoRoom);
        if (!Tips().IsPaid()) buy();
    });
}

void BuyingTipsWnd::ShowCopper(int64_t missing) {
    const int64_t rate = Proportion(), units = (missing + rate - 1) / rate;
    ShowItem(std::to_string(units * rate));
    SetText("TipsText", CommonHelper::Format(kForCopper, units * rate));
    ShowPrice(KnownItem::Gold, units, [units] { Tips().ReqExchangeCopper(static_cast<int>(units)); });
}

void BuyingTipsWnd::ShowUse() {
    SetActive("Price", false);
    SetActive("Button_Buy", false);
    SetActive("Button_Use", true);
    SetText("TipsText", CommonHelper::Format(kUse, mNeeded, UseItemBase->name));
}

// Offers to buy the missing pieces. Goods whose price grows are offered and bought one at a time.
void BuyingTipsWnd::ShowPurchase(int64_t missing) {
    auto& stores = Game::Get<StoreController>();
    const auto* goods = stores.GetStorBase(StoreController::Mall, UseItemBase->itemId);
    const auto* price = goods ? PriceAfter(goods->price.price, stores.BuyCount(goods->id)) : nullptr;
    if (!price) return;
    const int64_t count = goods->isPriceGrow ? 1 : missing;
    SetText("TipsText", CommonHelper::Format(kBuy, count, UseItemBase->name));
    ShowPrice(price->currency, price->cost * count, [id = goods->id, isOne = goods->isPriceGrow != 0, count] {
        auto& stores = Game::Get<StoreController>();
        isOne ? stores.ReqStoreBuy(id) : stores.ReqStoreBuyWithNum(id, static_cast<int>(count));
    });
    ShopData offer;
    offer.Init(*goods, stores.BuyCount(goods->id));
    if (offer.Left() < count) RegisterEventClick("Button_Buy", [] { TipsWnd::ShowText(kSoldOut); });
}

}  // namespace VurHotfixRunTime
