#pragma once

namespace VurHotfixRunTime {

// The main types of ItemBase that code asks for.
enum class ItemMainType {
    Invalid = 0,
    Devise = 1,
    Prop = 2,
    Nourriture = 3,
    Fournitures = 4,
    Equip = 5,
    Gemstone = 6,
    GiftPackage = 7,
    Potion = 8,
    ExpPill = 9,
    Fragment = 13,
};

}  // namespace VurHotfixRunTime
