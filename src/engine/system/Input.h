#pragma once
#include "engine/Math.h"

namespace engine {

// The pointer as it stands this frame: the mouse, or the first touch. Positions are pixels from the lower left corner.
class Input {
public:
    static Vec2 PointerPosition();
    static bool PointerHeld();
    static bool PointerDown();  // went down this frame
    static bool PointerUp();    // came up this frame, or was cancelled
    static int TouchCount();
    // Whether the user interface would take a press at this place.
    static bool OverUI(Vec2 position);

    // What the journeys and tests do in a player's place; it takes effect with the next frame.
    static void Press(Vec2 position);
    static void Move(Vec2 position);
    static void Release();
    static void Type(std::string_view text);
    static void Key(std::string_view name);  // "Backspace", "Return", "Escape"
};

}  // namespace engine
