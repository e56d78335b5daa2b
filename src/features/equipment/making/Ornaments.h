#pragma once
#include "standard.h"

struct OrnamentsBase;

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

struct AttributeRow;

// How ornaments grow: by the experience of what they eat. The practice server counts by the same functions.
struct OrnamentGrowth {
    int level = 0;
    int64_t experience = 0;  // gathered on this level
};
int64_t OrnamentStep(const OrnamentsBase& row, int level);  // the experience that leads beyond it; 0: nothing does
OrnamentGrowth Grown(const OrnamentsBase& row, OrnamentGrowth from, int64_t eaten);
int FoodValue(int itemId, int quality, int level);  // of a piece of equipment that an ornament eats

// An ornament's attributes in a node's children, each with the texts "Name" and "Value"; what is left over hides.
void ShowOrnamentLines(engine::Node* rows, const std::vector<AttributeRow>& lines, bool isNext = false);
void ShowUnknownLines(engine::Node* rows, size_t count);

}  // namespace VurHotfixRunTime
