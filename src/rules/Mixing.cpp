#include "rules/Mixing.h"

#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Towers.h"

namespace VurHotfixRunTime::Mixing {

namespace {

bool IsQuality(int key) { return ItemImageBaseManager::instance().Find(key) != nullptr; }

}  // namespace

// Reads "2,3" as three maps of quality 2, and "117001-2" as two pieces of that item.
std::optional<std::pair<int, int>> ReadNeed(const std::string& text) {
    int key = 0, count = 0;
    if (std::sscanf(text.c_str(), "%d%*[,-]%d", &key, &count) != 2) return std::nullopt;
    return std::pair(key, count);
}

// Searches the table; of equal recipes, the last one counts.
const TreasureMixBase* Find(int quality, int material) {
    const TreasureMixBase *exact = nullptr, *any = nullptr;
    for (const auto& recipe : TreasureMixBaseManager::instance().Rows()) {
        if (recipe.material2 != material) continue;
        const auto map = ReadNeed(recipe.qualityIN);
        if (map && map->first == quality) exact = &recipe;
        if (!map && IsQuality(quality)) any = &recipe;
    }
    return exact ? exact : any;
}

// Returns the materials of one mix. A recipe with another material always takes a single map.
Counts Needs(const TreasureMixBase& recipe) {
    Counts needs;
    if (const auto map = ReadNeed(recipe.qualityIN)) needs.insert(*map);
    const auto material = ReadNeed(recipe.item);
    if (!material) return needs;
    needs.insert(*material);
    for (const auto& quality : ItemImageBaseManager::instance().Rows()) needs[quality.id] = 1;
    return needs;
}

int Times(const TreasureMixBase& recipe, const Counts& picked) {
    const auto map = ReadNeed(recipe.qualityIN);
    const Counts needs = Needs(recipe);
    std::optional<int> times;
    for (const auto& [key, count] : picked) {
        if (key != recipe.material1 && key != recipe.material2 && !(map && key == map->first)) continue;
        const auto need = needs.find(key);
        if (need == needs.end() || need->second < 1 || (map && count > need->second)) return 0;
        times = std::min(times.value_or(recipe.maxNum), count / need->second);
    }
    return times.value_or(0);
}

}  // namespace VurHotfixRunTime::Mixing
