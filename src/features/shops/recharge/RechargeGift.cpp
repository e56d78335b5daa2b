#include "features/shops/recharge/RechargeGift.h"

#include "features/shops/recharge/Pay.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"
#include "ui/items/ItemBox.h"

namespace VurHotfixRunTime {

const RechargeGift3Base* ShowGift(ItemBoxes& boxes, int id) {
    const auto* gift = RechargeGift3BaseManager::instance().Find(id);
    if (!gift) Logger::LogErrorFormat("can not din RechargeGift3BaseManager ID:{0}", id);
    const auto* reward = gift ? RewardBaseManager::instance().Find(gift->reward) : nullptr;
    if (gift && !reward) Logger::LogErrorFormat("can not din RewardBaseManager ID:{0}", gift->reward);
    if (!reward) return nullptr;
    boxes.Show(reward->CommonItems.data);
    return gift;
}

void PayGift(int id) {
    if (const auto* gift = RechargeGift3BaseManager::instance().Find(id)) Pay({gift->ID, gift->rType});
}

}  // namespace VurHotfixRunTime
