#pragma once
#include "engine/Math.h"

namespace engine {
class Component;
class Node;
class Text;
}  // namespace engine

// Shows what many windows need, in one line each. A missing control is skipped.
namespace VurHotfixRunTime {

// Fills a bar (a slider or an image) and its text "30/100". A value above max fills the bar; a max of 0 empties it.
void ShowRatio(engine::Component* bar, double value, double max, engine::Text* text = nullptr);
// Writes "held/needed": red when too few are held, otherwise shortened: "12K/500". Returns whether enough are held.
bool ShowHeld(engine::Text* text, int64_t held, int64_t needed);
// Shows a number of stars in the text "StarNum", or by as many of the node's children; hides the node for 0.
void ShowStars(engine::Node* stars, int count);
// Shows only this one of the node's children; none for -1.
void ShowOne(engine::Node* choices, int index);
// Colours the text about an effect: active effects have one colour, inactive effects another.
std::string ColourEffect(const std::string& text, bool isInForce);
// Shows or hides the red dot with this name below the node.
void SetDot(engine::Node* node, bool lit, std::string_view name = "RedDot");

// Puts a node at a place of the screen, in pixels: the finger's, or a figure's by Canvas::WorldToScreen.
void PlaceAt(engine::Node* node, engine::Vec2 screen);

}  // namespace VurHotfixRunTime
