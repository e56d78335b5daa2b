#include "features/shops/GoodsItem.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/CommonHelper.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

using GameObj = Utility::GameObj;

GoodsItem& GoodsItem::Of(engine::Node* cell) {
    auto* goods = cell->GetOrAdd<GoodsItem>();
    if (goods->mItem.ItemGo) return *goods;
    goods->mItem.InitElem(cell);
    if (engine::Image* icon = goods->mItem.Icon)
        PointerListener::SetClick(icon->node(), [goods, at = icon->node()] {
            if (goods->mGoodsData) TipsHelper::ShowTips(at, goods->mGoodsData);
        });
    return *goods;
}

void GoodsItem::RefreshGoodsByData(const ::StoreBase& row, int buyCount) {
    auto goods = std::make_shared<ShopData>();
    goods->Init(row, buyCount);
    Refresh(goods, !goods->IsSoldOut());
}

void GoodsItem::Refresh(std::shared_ptr<ShopData> goods, bool canBuy) {
    mGoodsData = std::move(goods);
    GameObj::SetActive(GameObj::Find(node(), "Btn"), mGoodsData != nullptr);
    if (!mGoodsData) return Clear();
    mItem.RefreshByData(mGoodsData);
    const ShopData::Price price = mGoodsData->NextPrice();
    const auto* money = ItemBaseManager::instance().Find(price.currency);
    SetIcon(GameObj::Find<engine::Image>(node(), "Icon"), EIconType::Item, money ? money->smallIcon : "");
    SetText("CostText", std::to_string(price.cost));
    GameObj::SetActive(GameObj::Find(node(), "AllSell"), !canBuy);
    ShowDiscount();
    ShowQuota();
}

void GoodsItem::Clear() {
    mItem.Clear();
    for (const char* mark : {"AllSell", "Discount", "Quota"}) GameObj::SetActive(GameObj::Find(node(), mark), false);
}

void GoodsItem::SetText(const char* name, const std::string& text) {
    if (auto* found = GameObj::Find<engine::Text>(node(), name)) found->SetText(text);
}

// Shows the discount, if there is one, as the tenths of the price that remain: 8 for 80 percent.
void GoodsItem::ShowDiscount() {
    constexpr int kFull = 10, kDiscount = 133;
    const int tenths = mGoodsData->storeBase ? kFull : mGoodsData->Offer.discount;
    GameObj::SetActive(GameObj::Find(node(), "Discount"), tenths < kFull);
    SetText("Text_Discount", CommonHelper::Format(kDiscount, tenths));
}

void GoodsItem::ShowQuota() {
    const ::StoreBase* row = mGoodsData->storeBase;
    const bool isLimited = row && row->LimitNum > 0;
    GameObj::SetActive(GameObj::Find(node(), "Quota"), isLimited);
    if (!isLimited) return;
    SetText("Quota_Num", engine::Format("{0}/{1}", mGoodsData->BuyCount, row->LimitNum));
    GameObj::SetActive(GameObj::Find(node(), "Daily"), row->DailyRefresh == 1);
    GameObj::SetActive(GameObj::Find(node(), "Caption"), row->DailyRefresh != 1);
}

void GoodsItem::OnDisable() {
    ReleaseIcons();
    mItem.Clear();
    mGoodsData = nullptr;
}

}  // namespace VurHotfixRunTime
