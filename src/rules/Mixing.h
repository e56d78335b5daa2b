#pragma once
#include "standard.h"

struct TreasureMixBase;

// What the workshop makes of treasure maps. Materials are known by a key: a map's quality, or the id of another item.
namespace VurHotfixRunTime::Mixing {

// For a quality with another material, 0 for maps alone. A recipe for this very quality goes before one for any.
const TreasureMixBase* Find(int quality, int material);

// A key and how many of it, as the table writes them; none for an empty text.
std::optional<std::pair<int, int>> ReadNeed(const std::string& text);
using Counts = std::map<int, int>;
Counts Needs(const TreasureMixBase& recipe);  // for one mix
int Times(const TreasureMixBase& recipe, const Counts& picked);

}  // namespace VurHotfixRunTime::Mixing
