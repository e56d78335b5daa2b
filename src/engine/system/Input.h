#pragma once
#include "engine/Math.h"

union SDL_Event;

namespace engine {

// The pointer as it stands this frame: the mouse, or the newest finger. It goes down once in a frame or comes up once,
// not both. Positions are pixels from the lower left corner.
class Input {
public:
    static Vec2 PointerPosition();
    static bool PointerHeld();
    static bool PointerDown();       // went down this frame
    static bool PointerUp();         // came up this frame, or was cancelled
    static bool PointerCancelled();  // was cancelled this frame: another finger came, or the system took the press away
    static int TouchCount();
    // Whether a key went down, or up, in this frame; the names are SDL's: "Return", "Space", "Left", "A".
    static bool KeyDown(std::string_view name);
    static bool KeyUp(std::string_view name);
    // Whether the user interface would take a press at this place.
    static bool OverUI(Vec2 position);

    // Let journeys and tests act in a player's place; each call takes effect with the next frame.
    static void Press(Vec2 position);
    static void Move(Vec2 position);
    static void Release();
    static void Scroll(Vec2 steps);  // turns the wheel; up is positive
    static void Type(std::string_view text);
    static void Key(std::string_view name);  // presses the key and lets it go

    // Handle takes an event of the window; Deliver, called by the frame loop, hands on all input since the last frame.
    static void Handle(const SDL_Event& event);
    static void Deliver();
};

}  // namespace engine
