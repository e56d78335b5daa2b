#include "features/shops/FixedShop.h"

#include "features/shops/Buying.h"
#include "features/shops/GoodsItem.h"
#include "features/shops/QuickBuyWnd.h"
#include "features/shops/StoreWndEvent.h"
#include "protocol/Store.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static StoreController& Stores() { return Game::Get<StoreController>(); }

void FixedShop::AfterInit() { mGoods.Use(Find("ShopView")); }

void FixedShop::AfterShow() {
    Listen<StoreWndEvent::StoreInfoEvent>(&FixedShop::RefreshShopView);
    Listen<StoreWndEvent::StoreBuyEvent>(&FixedShop::RefreshShopView);
    Listen<OwnedEvent>(&FixedShop::RefreshMoney);
    RefreshShopView();
    RefreshMoney();
}

// Closes the purchase too: the store may have ended, and its currency with it.
void FixedShop::BeforeClose() {
    mQuestion = nullptr;
    Game::WindowsMgr().CloseWindow<QuickBuyWnd>();
}

void FixedShop::RefreshShopView() {
    constexpr int kLocked = 563;
    const auto goods = Stores().MyStorBase(mLocation);
    mGoods.Fill(goods, &StoreBase::id, [this, goods](engine::Node* cell, const StoreBase& row) {
        GoodsItem::Of(cell).RefreshGoodsByData(row, Stores().BuyCount(row.id));
        RegisterEventClick(Find("Btn", cell), [this, &row] { OnBuy(row); });
        SetActive("Lock", std::ranges::find(goods, &row) - goods.begin() >= UnlockedCount(), cell);
        RegisterEventClick(Find("Lock", cell), [] { TipsWnd::ShowText(kLocked); });
    });
}

// Shows how much the player has of the currency that all goods of the store cost.
void FixedShop::RefreshMoney() {
    const auto goods = Stores().MyStorBase(mLocation);
    if (goods.empty() || goods.front()->price.price.empty()) return;
    const int currency = goods.front()->price.price.front().currency;
    const auto* money = ItemBaseManager::instance().Find(currency);
    engine::Node* purse = Find("Money");
    SetIcon("Icon", EIconType::Item, money ? money->smallIcon : "", purse);
    SetText("NumText", Rules::CountOwned(currency), purse);
}

void FixedShop::OnBuy(const ::StoreBase& row) {
    const auto goods = std::make_shared<ShopData>();
    goods->Init(row, Stores().BuyCount(row.id));
    if (row.isPriceGrow)
        mQuestion = AskToBuy(*goods, [id = row.id] { Stores().ReqStoreBuy(id); });
    else if (CheckBuy(*goods))
        Game::WindowsMgr().ShowWindow<QuickBuyWnd>(goods);
}

}  // namespace VurHotfixRunTime
