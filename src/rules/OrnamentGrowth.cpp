#include "rules/OrnamentGrowth.h"

#include "rules/EquipRow.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime {

int64_t NeededExperience(const OrnamentsBase& row, int level) {
    const auto& steps = row.Exp.Data;
    const bool isThere = level >= 0 && level < row.maxLV && level < static_cast<int>(steps.size());
    return isThere ? steps[static_cast<size_t>(level)] : 0;
}

// Adds experience and raises the level. The experience must exceed the level's step: exactly as much is too little.
OrnamentGrowth GrowthAfter(const OrnamentsBase& row, OrnamentGrowth from, int64_t eaten) {
    from.experience += eaten;
    for (int64_t step = NeededExperience(row, from.level); step > 0 && from.experience > step;
         step = NeededExperience(row, from.level)) {
        from.experience -= step;
        ++from.level;
    }
    return from;
}

int InheritedExperience(const OrnamentsBase& row, OrnamentGrowth from, int level) {
    const auto needed = [&](int at) {
        const auto& steps = row.Exp.Data;
        return at >= 0 && at < std::ssize(steps) ? static_cast<float>(steps[static_cast<size_t>(at)]) : 0;
    };
    const float before = needed(from.level);
    const float share = before > 0 ? static_cast<float>(from.experience) / before : 0;
    return static_cast<int>(std::ceil(needed(level) * share));
}

int FoodValue(int itemId, int quality, int level) {
    constexpr int kMoreByLevel = 99;  // the row of MixedBase that holds the percentage
    const auto row = EquipRow::Find(itemId, quality);
    const int base = row.Equip()        ? row.Equip()->oranmentExp
                     : row.DarkGolden() ? row.DarkGolden()->oranmentExp
                     : row.Ornament()   ? row.Ornament()->oranmentExp
                                        : 0;
    const auto* more = MixedBaseManager::instance().Find(kMoreByLevel);
    const auto percent = more ? static_cast<float>(std::atof(more->content.c_str())) : 0.0f;
    return static_cast<int>(std::ceil(static_cast<float>(base) * (static_cast<float>(level) * percent / 100 + 1)));
}

}  // namespace VurHotfixRunTime
