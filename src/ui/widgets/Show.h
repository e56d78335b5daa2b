#pragma once
#include "engine/Math.h"

namespace engine {
class Component;
class Node;
class Text;
}  // namespace engine

// What windows show again and again, in a line each. A missing control is skipped.
namespace VurHotfixRunTime {

// A bar (a slider or a filled image) and its text "30/100". More than full is full, and nothing of nothing is empty.
void ShowRatio(engine::Component* bar, double value, double max, engine::Text* text = nullptr);
// "held/needed", red when it does not suffice, else the held ones are shortened: "12K/500". Tells whether it does.
bool ShowHeld(engine::Text* text, int64_t held, int64_t needed);
// The node's number "StarNum", else as many of its children as there are stars; nothing for none.
void ShowStars(engine::Node* stars, int count);
// Of the node's children only this one; none for -1.
void ShowOne(engine::Node* choices, int index);
// A text in the colour of what counts, or of what does not yet.
std::string InForce(const std::string& text, bool isInForce);
// The red dot that bears this name below the node.
void SetDot(engine::Node* node, bool lit, std::string_view name = "RedDot");

// Puts a node where a place of the screen is, in pixels: the finger, or a figure by Canvas::WorldToScreen.
void PlaceAt(engine::Node* node, engine::Vec2 screen);

}  // namespace VurHotfixRunTime
