#include "rules/BuildingInfo.h"

#include "protocol/Building.h"
#include "tables/catalogue/Home.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

namespace {

// Copies the values that both tables of buildings have; only the costs have other names in each.
template <class Row>
void Fill(BuildingInfo& info, const Row& row) {
    info.Name = row.name;
    info.Des = row.levelDesc;
    info.LevelLimit = row.levelLimit;
    const auto& icons = row.buildingIcon.IconName;
    if (info.Level >= 1 && info.Level <= static_cast<int>(icons.size()))
        info.BuildingIcon = icons[static_cast<size_t>(info.Level) - 1];
}

}  // namespace

BuildingInfo::BuildingInfo(Msg::BuildType type, int level) : Type(type), Level(level) {
    if (type == Msg::BuildType::Restaurant) {
        const RestaurantBase* row = RestaurantBaseManager::instance().Find(level);
        if (!row) return;
        Fill(*this, *row);
        for (const auto& cost : row->levelCostItem.data) LevelCost.Set(cost.ID, cost.Num);
    } else if (type == Msg::BuildType::Training) {
        const SkillTrainingBase* row = SkillTrainingBaseManager::instance().Find(level);
        if (!row) return;
        Fill(*this, *row);
        for (const auto& cost : row->levelCostItem.item) LevelCost.Set(cost.itemID, cost.num);
    }
}

}  // namespace VurHotfixRunTime
