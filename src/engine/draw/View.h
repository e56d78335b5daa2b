#pragma once
#include "engine/Math.h"

namespace engine {

// The drawing area.
struct Screen {
    static inline Vec2 size{1280, 720};  // pixels
};

// How a camera sees the world, worked out once a frame.
struct View {
    Matrix toPixels;  // turns places in the world into pixels; in perspective, x and y are still to be divided by z
    Vec2 centre;      // the middle of the screen
    bool perspective = false;

    // Returns pixels from the lower left corner; z is the distance from the camera.
    Vec3 Project(Vec3 point) const {
        const Vec3 seen = toPixels.Point(point);
        const float part = perspective ? 1 / std::max(seen.z, 0.0001f) : 1;
        return {centre.x + seen.x * part, centre.y + seen.y * part, seen.z};
    }
};

}  // namespace engine
