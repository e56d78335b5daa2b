#pragma once
#include "standard.h"

namespace engine {
class Node;
}

namespace VurHotfixRunTime {

struct AttributeRow;

// An ornament's attributes in a node's children, each with the texts "Name" and "Value"; what is left over hides.
void ShowOrnamentLines(engine::Node* rows, const std::vector<AttributeRow>& lines, bool isNext = false);
void ShowUnknownLines(engine::Node* rows, size_t count);

}  // namespace VurHotfixRunTime
