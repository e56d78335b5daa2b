#include "rules/SoldPrice.h"

#include "protocol/Items.h"
#include "rules/EquipRow.h"
#include "rules/KnownItem.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime {

int64_t SoldPrice(const ::ItemBase& row, int quality) {
    const EquipRow piece = EquipRow::Find(row.itemId, quality);
    const int bonus = piece.Equip()        ? piece.Equip()->priceNum
                      : piece.DarkGolden() ? piece.DarkGolden()->priceNum
                      : piece.Ornament()   ? piece.Ornament()->priceNum
                                           : 0;
    return int64_t{row.soldPrice} * (bonus + 100) / 100;
}

int SoldCurrency(const ::ItemBase& row) { return row.currencyType ? row.currencyType : KnownItem::Copper; }

// The row of MessyBase holds a map's lowest price, and the percent that each level and each quality add.
int64_t SoldPrice(const Msg::TreasureData& map) {
    constexpr int kPrice = 107;
    const auto* row = MessyBaseManager::instance().Find(kPrice);
    int worth = 0, byLevel = 0, byQuality = 0;
    if (row) std::sscanf(row->content.c_str(), "%d,%d,%d", &worth, &byLevel, &byQuality);
    const auto grown = [](int percent, int steps) { return static_cast<float>(percent * steps) * 0.01f + 1; };
    return static_cast<int64_t>(
        std::floor(static_cast<float>(worth) * grown(byLevel, map.Lv) * grown(byQuality, map.Quality)));
}

}  // namespace VurHotfixRunTime
