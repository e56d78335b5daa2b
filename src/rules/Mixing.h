#pragma once
#include "standard.h"

struct TreasureMixBase;

// What the workshop makes of treasure maps. Materials are known by a key: a map's quality, or the id of another item.
namespace VurHotfixRunTime::Mixing {

// Finds the recipe for maps of this quality with this material (0: none), or else the one for maps of any quality.
const TreasureMixBase* Find(int quality, int material);

// Reads the key and the count of a material that a recipe needs: "117001-2"; no value for an empty text.
std::optional<std::pair<int, int>> ReadNeed(const std::string& text);
using Counts = std::map<int, int>;
Counts Needs(const TreasureMixBase& recipe);  // the materials of one mix
int Times(const TreasureMixBase& recipe, const Counts& picked);

}  // namespace VurHotfixRunTime::Mixing
