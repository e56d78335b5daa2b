#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

class ItemData;

// A piece of equipment as windows name it: what its rolled attributes add, its own name, the colour of its quality.
std::string EquipName(const ItemData& piece);
std::string EquipName(const ItemData& piece, int level);  // "细木坠+5"
std::string PartName(int part);                           // of the body

}  // namespace VurHotfixRunTime
