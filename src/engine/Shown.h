#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// Fades a node with all below it, and can stop them from reacting to touches.
class CanvasGroup final : public Copied<CanvasGroup> {
public:
    float alpha = 1;
    bool interactable = true;    // controls below react
    bool blocksRaycasts = true;  // graphics below catch the pointer
    Role DrawingRole() const override { return Role::CanvasGroup; }
};

class Node;

// The colour of what the node itself shows (graphic, sprite, skeleton); none when it shows nothing.
Color* ShownColor(Node* node);

// How visible a node is with all below it: the alpha of its canvas group or, with nothing below it, of its own colour.
float Opacity(Node* node);
void SetOpacity(Node* node, float alpha);

}  // namespace engine
