#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Returns a piece's name in the colour of its quality, with a prefix for its rolled attributes.
std::string EquipName(const ItemData& piece);
std::string EquipName(const ItemData& piece, int level);  // adds the level: "细木坠+5"
std::string PartName(int part);                           // name of a part of the body

}  // namespace VurHotfixRunTime
