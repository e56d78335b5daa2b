#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

struct AttributeRow;

// Shows an ornament's attributes in a node's children, which have the texts "Name" and "Value"; hides unused ones.
void ShowOrnamentLines(engine::Node* rows, const std::vector<AttributeRow>& lines, bool isNext = false);
void ShowUnknownLines(engine::Node* rows, size_t count);

}  // namespace VurHotfixRunTime
