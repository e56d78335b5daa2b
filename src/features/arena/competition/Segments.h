#pragma once
#include "tables/catalogue/Battles.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// On a shared Bar: how far the player is on the way to the next segment, "150/220". In the last one it is full.
void ShowSegmentExp(engine::Node* bar, int segment, int experience);

}  // namespace VurHotfixRunTime
