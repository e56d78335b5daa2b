#include "ui/items/SoldPrice.h"

#include "protocol/Items.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "ui/items/EquipRow.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

int64_t SoldPrice(const ::ItemBase& row, int quality) {
    const EquipRow piece = EquipRow::Find(row.itemId, quality);
    const int bonus = piece.Equip()        ? piece.Equip()->priceNum
                      : piece.DarkGolden() ? piece.DarkGolden()->priceNum
                      : piece.Ornament()   ? piece.Ornament()->priceNum
                                           : 0;
    return int64_t{row.soldPrice} * (bonus + 100) / 100;
}

int64_t SoldPrice(const ItemData& item) { return item.ItemBase ? SoldPrice(*item.ItemBase, item.Quality) : 0; }

int SoldCurrency(const ::ItemBase& row) {
    constexpr int kCopper = 101001;
    return row.currencyType ? row.currencyType : kCopper;
}

bool IsValuable(const ItemData& item) {
    constexpr int kRare = 4;
    const Msg::EquipData* piece = item.Item ? item.Item->EquipData.get() : nullptr;
    return piece && (piece->Quality >= kRare || piece->Slv > 0 ||
                     std::ranges::any_of(piece->GemInfo, [](const auto& gem) { return gem && gem->GemId != 0; }));
}

}  // namespace VurHotfixRunTime
