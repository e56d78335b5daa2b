#pragma once

namespace engine {

class Node;

// Ends a press under way on the node or below it, without a click: the node now shows something else than was pressed.
void ForgetPress(const Node* node);

}  // namespace engine
