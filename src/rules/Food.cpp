#include "rules/Food.h"

#include "rules/ItemMainType.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

int SatiationOf(int itemId) {
    const auto* item = ItemBaseManager::instance().Find(itemId);
    if (!item || item->buffid.data.empty() || item->buffid.data.back().ID.empty()) return 0;
    const auto* buff = BuffBaseManager::instance().FindOrLog(item->buffid.data.back().ID.front());
    return buff && !buff->Numerical.numerical.empty() ? buff->Numerical.numerical.front() : 0;
}

bool IsDish(int itemId) {
    constexpr int kDish = 2;  // the sub type of dishes
    const auto* row = ItemBaseManager::instance().Find(itemId);
    return row && row->mainType == static_cast<int>(ItemMainType::Nourriture) && row->subType == kDish;
}

bool IsProvision(int itemId) {
    const auto* row = ItemBaseManager::instance().Find(itemId);
    return IsDish(itemId) || (row && row->mainType == static_cast<int>(ItemMainType::Fournitures));
}

}  // namespace VurHotfixRunTime
