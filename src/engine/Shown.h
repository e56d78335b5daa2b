#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// Fades and silences a node with all below it.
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

// How visible a node is with all below it: its canvas group, or its own colour when nothing stands below it.
float Opacity(Node* node);
void SetOpacity(Node* node, float alpha);

}  // namespace engine
