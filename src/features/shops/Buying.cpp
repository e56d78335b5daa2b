#include "features/shops/Buying.h"

#include "features/inventory/BagController.h"
#include "protocol/Bag.h"
#include "rules/OutsideBags.h"
#include "rules/Rules.h"
#include "tables/catalogue/Items.h"
#include "ui/boxes/HeldQuestion.h"
#include "ui/boxes/TipsWnd.h"

namespace VurHotfixRunTime {

bool HasRoomFor(const ItemBase* item) {
    return IsOutsideBags(item) || !Game::Get<BagController>().IsFull(Msg::BagTag::Box);
}

bool CheckBuy(const ShopData& goods) {
    constexpr int kSoldOut = 13505, kTooPoor = 137, kNoRoom = 12109;
    const ShopData::Price price = goods.NextPrice();
    const int hindrance = goods.IsSoldOut()                              ? kSoldOut
                          : !Rules::IsEnough(price.currency, price.cost) ? kTooPoor
                          : !HasRoomFor(goods.ItemBase)                  ? kNoRoom
                                                                         : 0;
    if (hindrance) TipsWnd::ShowText(hindrance);
    return !hindrance;
}

std::shared_ptr<const void> AskToBuy(const ShopData& goods, std::function<void()> request) {
    constexpr int kQuestion = 176;
    if (!CheckBuy(goods)) return nullptr;
    const std::string name = goods.ItemBase ? goods.ItemBase->name : "";
    return HoldQuestion(CommonHelper::Format(kQuestion, engine::Format("<color=#FFF800FF>{0}</color>", name)),
                        std::move(request));
}

}  // namespace VurHotfixRunTime
