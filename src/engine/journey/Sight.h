#pragma once
#include "engine/Math.h"

namespace engine {

class Node;

// What a person sees of the scene: nodes by their names, and where to put the finger.

// Finds all visible nodes with this name or path, in the order of the scene.
std::vector<Node*> FindVisible(std::string_view path);
// Returns the part of a node that masks and the screen's edges leave visible, in pixels; none if nothing is left.
std::optional<Rect> VisiblePart(const Node* node);
// Returns where a finger reaches this node; none when something else lies above, whose name goes into covering.
std::optional<Vec2> ReachablePlace(Node* node, std::string& covering);
// Returns all texts on the node and below.
std::string VisibleText(const Node* node);
// Tells how the graphics on the node and below look: each picture's name, "grey" and each colour that is not white
// ("#ff0000"). Bars tell how full they are ("40%").
std::string VisibleLook(const Node* node);

}  // namespace engine
