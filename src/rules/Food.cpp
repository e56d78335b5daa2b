#include "rules/Food.h"

#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

int SatiationOf(int itemId) {
    const auto* item = ItemBaseManager::instance().Find(itemId);
    if (!item || item->buffid.data.empty() || item->buffid.data.back().ID.empty()) return 0;
    const auto* buff = BuffBaseManager::instance().FindOrLog(item->buffid.data.back().ID.front());
    return buff && !buff->Numerical.numerical.empty() ? buff->Numerical.numerical.front() : 0;
}

}  // namespace VurHotfixRunTime
