#pragma once

namespace engine {

class Node;

// What stands there now is not what was pressed: a press under way on the node or below it ends, and no click follows.
void ForgetPress(const Node* node);

}  // namespace engine
