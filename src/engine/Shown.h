#pragma once
#include "engine/Math.h"

namespace engine {

class Node;

// The colour of what the node itself shows (graphic, sprite, skeleton); none when it shows nothing.
Color* ShownColor(Node* node);

// How visible a node is with all below it: its canvas group, or its own colour when nothing stands below it.
float Opacity(Node* node);
void SetOpacity(Node* node, float alpha);

}  // namespace engine
