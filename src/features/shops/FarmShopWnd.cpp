#include "features/shops/FarmShopWnd.h"

#include "features/shops/StoreWndEvent.h"
#include "protocol/Store.h"
#include "rules/KnownItem.h"
#include "rules/Rules.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/Window.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FarmShopWnd, WindowBase>();

static StoreController& Stores() { return Game::Get<StoreController>(); }

const StoreController::Offers& FarmShopWnd::Store() const { return Stores().FarmStore(); }
void FarmShopWnd::ReqRefresh() const { Stores().ReqFarmStoreInfoChange(); }
void FarmShopWnd::ReqBuy(int index) const { Stores().ReqFarmStoreBuy(index, 1); }

std::shared_ptr<ShopData> FarmShopWnd::GoodsAt(int index) const {
    const auto* row = FarmStoreBaseManager::instance().Find(index);
    if (!row) return nullptr;
    auto goods = std::make_shared<ShopData>();
    goods->Init(*row);
    return goods;
}

void FarmShopWnd::OnTimeUp() {
    if (Store().grids.empty()) return;
    const auto ask = [] { Stores().ReqFarmStoreInfo(); };
    MessageBoxWnd::ShowMsgBox2(EStyle::Confirm, CommonHelper::GetTranslate(kRenewed), ask, {}, ask);
}

void FarmShopWnd::AfterInit() {
    RolledShop::AfterInit();
    mOwned.Use(Find("RC"));
    RegisterEventClick("Button_Cloese", [this] { Close(); });
}

void FarmShopWnd::AfterShow() {
    Listen<StoreWndEvent::FarmStoreInfoEvent>(&FarmShopWnd::ReversalCard);
    Listen<StoreWndEvent::FarmStoreBuyEvent>(&FarmShopWnd::RefreshUI);
    Listen<OwnedEvent>(&FarmShopWnd::RefreshOwned);
    Stores().ReqFarmStoreInfo();
    RolledShop::AfterShow();
    RefreshOwned();
}

// Shows the player's crops, copper and gold.
void FarmShopWnd::RefreshOwned() {
    std::vector<int> items;
    for (const auto& crop : CropBaseManager::instance().Rows()) items.push_back(crop.Item);
    items.insert(items.end(), {KnownItem::Copper, KnownItem::Gold});
    mOwned.Fill(items, [this](engine::Node* chip, int id) {
        const auto* item = ItemBaseManager::instance().Find(id);
        SetIcon("Image_Icon", EIconType::Item, item ? item->smallIcon : "", chip);
        SetText("Text_Num", CommonHelper::UnitConversionToString(Rules::CountOwned(id)), chip);
    });
}

}  // namespace VurHotfixRunTime
