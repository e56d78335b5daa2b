#pragma once
#include "startup/basics/Dictionary.h"

namespace Msg {
enum class BuildType : int32_t;
}

namespace VurHotfixRunTime {

// A building at one level, with the values of its table; never changed, only replaced.
struct BuildingInfo {
    BuildingInfo(Msg::BuildType type, int level);

    Msg::BuildType Type;
    int Level;
    std::string Name, Des, BuildingIcon;
    int LevelLimit = 0;              // the character's level that the next building level asks for
    Dictionary<int, int> LevelCost;  // items that the next building level costs
};

}  // namespace VurHotfixRunTime
