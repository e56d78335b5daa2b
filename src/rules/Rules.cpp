#include "rules/Rules.h"

#include "engine/Format.h"
#include "rules/EquipRow.h"
#include "rules/Player.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Texts.h"

namespace VurHotfixRunTime::Rules {

namespace {

constexpr int kReturnedByRecovery = 15, kReturnedByRecast = 1215;  // rows of MessyBase that hold percents

// Rounds up. The type matters: 20 % of 10 gives 2 if calculated as float, 3 if the float was made a double first.
template <class Float>
int RoundUp(Float amount) {
    return static_cast<int>(std::ceil(amount));
}
std::string Setting(int messyId) {
    const auto* row = MessyBaseManager::instance().Find(messyId);
    return row ? row->content : "";
}
float PercentOf(int messyId) { return static_cast<float>(std::atof(Setting(messyId).c_str())); }

}  // namespace

int64_t CountOwned(int itemId) { return Features::GetArticleNum(itemId); }

bool FitsClass(int itemId, int unitId) {
    const ItemBase* row = ItemBaseManager::instance().Find(itemId);
    if (!row) return false;
    const auto& classes = row->jobLimit.data;
    return classes.empty() || std::ranges::any_of(classes, [&](int one) { return one == 0 || one == unitId; });
}

bool FitsLevel(int itemId, int quality, int level) {
    const auto row = EquipRow::Find(itemId, quality);
    return row && row.LevelLimit() <= std::max(level, Features::EquipLimitLv());
}

bool MayWear(int itemId, int quality) {
    return FitsClass(itemId, Features::PlayerClass()) && FitsLevel(itemId, quality, Features::PlayerLevel());
}

bool MayFollowerWear(int itemId, int quality, int level) {
    return EquipRow::Find(itemId, quality).Part() != kWeaponPart && FitsLevel(itemId, quality, level);
}

std::string Percent(int64_t hundredths) { return std::to_string(hundredths / 100) + "%"; }

std::string WholePercent(float share) { return std::to_string(std::lround(share * 1e6) / 10000) + "%"; }

std::string PercentWithTenths(int64_t hundredths) {
    return engine::Format("{0}%", static_cast<float>(static_cast<double>(hundredths / 10) / 10));
}

int ReturnedByRecovery(int64_t spent) {
    return RoundUp(static_cast<float>(spent) * (PercentOf(kReturnedByRecovery) / 100));
}

int ReturnedByRecast(int64_t spent) {
    return RoundUp(static_cast<double>(PercentOf(kReturnedByRecast)) * 0.01 * static_cast<double>(spent));
}

int Inherited(int64_t spent, int percent) {
    return RoundUp(static_cast<double>(spent) * static_cast<double>(static_cast<float>(percent) / 100));
}

// Returns the strengthening level that a piece of this level passes on to a new one. The row of MessyBase says
// "first-last-lost,...": how many levels are lost by pieces from the first to the last level.
int InheritedLevel(int level) {
    constexpr int kInheritance = 75;
    std::istringstream bands(Setting(kInheritance));
    for (std::string band; std::getline(bands, band, ',');) {
        int first = 0, last = 0, lost = 0;
        std::sscanf(band.c_str(), "%d-%d-%d", &first, &last, &lost);
        if (first <= level && level <= last) return level - lost;
    }
    return 0;
}

}  // namespace VurHotfixRunTime::Rules
