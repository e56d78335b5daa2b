#pragma once
#include "tables/catalogue/Battles.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

// Shows on a shared Bar how far the next segment is, such as "150/220". In the last segment the bar is full.
void ShowSegmentExp(engine::Node* bar, int segment, int experience);

}  // namespace VurHotfixRunTime
