#pragma once

namespace engine {

class Node;

// What stands there now is not what was pressed: no click follows a press under way on the node or below it.
void ForgetPress(const Node* node);

}  // namespace engine
