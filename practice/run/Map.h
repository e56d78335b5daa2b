#pragma once
#include "standard.h"

struct BattleBase;
struct ExtraParamBase;

namespace Msg {
struct MapInfo;
}

namespace practice {

// Rooms on a grid, the roads between them and what stands there: drawn by chance, with enough enemies for the aim.
std::shared_ptr<Msg::MapInfo> DrawMap(const BattleBase& battle);

// How many cells a room and a section of a road have.
const ExtraParamBase& Sizes();

}  // namespace practice
