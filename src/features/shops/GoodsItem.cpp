#include "features/shops/GoodsItem.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "startup/Utility.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Stores.h"
#include "ui/framework/PointerListener.h"
#include "ui/shared/TipsHelper.h"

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
    mGoodsData = std::make_shared<ShopData>();
    mGoodsData->Init(row, buyCount);
    mGoodsData->Count = row.nums;
    mItem.RefreshByData(mGoodsData);
    const ShopData::Price price = mGoodsData->NextPrice();
    const auto* money = ItemBaseManager::instance().Find(price.currency);
    SetIcon(GameObj::Find<engine::Image>(node(), "Icon"), EIconType::Item, money ? money->smallIcon : "");
    if (auto* text = GameObj::Find<engine::Text>(node(), "CostText")) text->SetText(std::to_string(price.cost));
    ShowQuota();
}

void GoodsItem::ShowQuota() {
    const ::StoreBase& row = *mGoodsData->storeBase;
    GameObj::SetActive(GameObj::Find(node(), "AllSell"), mGoodsData->IsSoldOut());
    GameObj::SetActive(GameObj::Find(node(), "Quota"), row.LimitNum > 0);
    if (auto* text = GameObj::Find<engine::Text>(node(), "Quota_Num"))
        text->SetText(engine::Format("{0}/{1}", mGoodsData->BuyCount, row.LimitNum));
}

void GoodsItem::OnDisable() {
    ReleaseIcons();
    mItem.Clear();
    mGoodsData = nullptr;
}

}  // namespace VurHotfixRunTime
