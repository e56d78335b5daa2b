#include "rules/SoldPrice.h"

#include "rules/EquipRow.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"

namespace VurHotfixRunTime {

int64_t SoldPrice(const ::ItemBase& row, int quality) {
    const EquipRow piece = EquipRow::Find(row.itemId, quality);
    const int bonus = piece.Equip()        ? piece.Equip()->priceNum
                      : piece.DarkGolden() ? piece.DarkGolden()->priceNum
                      : piece.Ornament()   ? piece.Ornament()->priceNum
                                           : 0;
    return int64_t{row.soldPrice} * (bonus + 100) / 100;
}

int SoldCurrency(const ::ItemBase& row) {
    constexpr int kCopper = 101001;
    return row.currencyType ? row.currencyType : kCopper;
}

}  // namespace VurHotfixRunTime
