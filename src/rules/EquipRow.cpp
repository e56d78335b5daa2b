#include "rules/EquipRow.h"

#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"

namespace VurHotfixRunTime {

EquipRow EquipRow::Find(int itemId, int quality) {
    EquipRow row;
    if ((row.mEquip = EquipBaseNewManager::instance().Find(itemId, quality))) return row;
    if ((row.mDarkGolden = DarkGoldenEquipBaseManager::instance().Find(itemId, quality))) return row;
    row.mOrnament = OrnamentsBaseManager::instance().Find(itemId, quality);
    return row;
}

int EquipRow::Part() const {
    return mEquip ? mEquip->part : mDarkGolden ? mDarkGolden->part : mOrnament ? mOrnament->part : 0;
}

int EquipRow::LevelLimit() const {
    return mEquip ? mEquip->levelLimit : mDarkGolden ? mDarkGolden->levelLimit : mOrnament ? mOrnament->levelLimit : 0;
}

bool EquipRow::IsEquip70() const {
    return (mEquip && mEquip->if70Eq == 1) || (mDarkGolden && mDarkGolden->if70Eq == 1);
}

float SpecialRate(const ::DarkGoldenEquipBase& row, int level) {
    constexpr int kByAttribute = 1;
    const auto& attributes = row.specialAttribute.data;
    const int base = row.skilltype != kByAttribute ? row.specialSkill.Num : attributes.empty() ? 0 : attributes[0].Num;
    const float growth = static_cast<float>(std::max(level, 0) * row.SpeSklNum) / 1000 + 1;
    return growth * static_cast<float>(base);
}

}  // namespace VurHotfixRunTime
