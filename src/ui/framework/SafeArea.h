#pragma once
#include "engine/system/Application.h"

namespace VurHotfixRunTime {

// Returns how much of the left edge very wide phones need for their camera, in units of a canvas of this width.
inline float CameraInset(float canvasWidth) {
    constexpr float kWide = 2, kNotch = 100;  // kWide: width by height; kNotch: pixels
    const engine::Vec2 screen = engine::Application::ScreenSize();
    return screen.y > 0 && screen.x / screen.y > kWide ? kNotch * canvasWidth / screen.x : 0;
}

}  // namespace VurHotfixRunTime
