#pragma once
#include "tables/catalogue/Battles.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Shows on a bar the experience towards the next segment, such as "150/220". In the last segment the bar is full.
void ShowSegmentExp(engine::Node* bar, int segment, int experience);

}  // namespace VurHotfixRunTime
