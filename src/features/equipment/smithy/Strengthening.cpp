#include "features/equipment/smithy/Strengthening.h"

#include "rules/EquipRow.h"
#include "startup/basics/Dictionary.h"
#include "tables/catalogue/DarkGolden.h"
#include "tables/catalogue/Equipment.h"
#include "ui/items/ItemData.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

template <class Row>
Strengthening Read(const Row& row) {
    Strengthening steps;
    for (const auto& level : row.strengthenCost.data) {
        auto& costs = steps.levels.emplace_back();
        for (const auto& cost : level.data) costs.push_back({cost.ID, cost.Num});
    }
    steps.highest = row.strengthenmaxlv;
    if constexpr (requires { row.strengthenlv; }) steps.extraEvery = row.quality >= 1 ? row.strengthenlv : 0;
    return steps;
}

}  // namespace

Strengthening Strengthening::Of(const ItemData& piece) {
    const auto row = EquipRow::Find(piece.ID(), piece.Quality);
    if (row.Equip()) return Read(*row.Equip());
    return row.DarkGolden() ? Read(*row.DarkGolden()) : Strengthening();
}

const std::vector<Strengthening::Cost>* Strengthening::Next(int level) const {
    const bool isThere = level >= 0 && level < highest && level < static_cast<int>(levels.size());
    return isThere ? &levels[static_cast<size_t>(level)] : nullptr;
}

std::vector<Strengthening::Cost> Strengthening::Spent(int level) const {
    Dictionary<int, int64_t> sums;
    for (int step = 0; step < std::min(level, static_cast<int>(levels.size())); ++step)
        for (const Cost& cost : levels[static_cast<size_t>(step)]) sums[cost.itemId] += cost.count;
    std::vector<Cost> spent;
    for (const auto& [itemId, count] : sums) spent.push_back({itemId, count});
    return spent;
}

std::string SpecialSkill(const ItemData& piece, int level, const std::string& format) {
    const auto* row = EquipRow::Find(piece.ID(), piece.Quality).DarkGolden();
    if (!row) return "";
    return engine::Format(format.empty() ? row->SPdesc : format, SpecialRate(*row, level) / 100);
}

}  // namespace VurHotfixRunTime
