#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// Returns a piece's name for windows: what its rolled attributes add, its own name, the colour of its quality.
std::string EquipName(const ItemData& piece);
std::string EquipName(const ItemData& piece, int level);  // "细木坠+5"
std::string PartName(int part);                           // name of a part of the body

}  // namespace VurHotfixRunTime
