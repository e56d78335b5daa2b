#pragma once
#include <SDL_surface.h>

#include "engine/Math.h"

namespace engine {

// A picture in memory, 32 bits a pixel: 0xAARRGGBB, colours multiplied with alpha.
struct Pixels {
    uint32_t* first;
    int width, height, pitch;

    explicit Pixels(const SDL_Surface* surface)
        : first(static_cast<uint32_t*>(surface->pixels)),
          width(surface->w),
          height(surface->h),
          pitch(surface->pitch / 4) {}
    uint32_t* Row(int y) const { return first + static_cast<ptrdiff_t>(y) * pitch; }

    static SDL_Surface* New(int width, int height) {
        return SDL_CreateRGBSurfaceWithFormat(0, std::max(width, 1), std::max(height, 1), 32, SDL_PIXELFORMAT_ARGB8888);
    }
};

// Turns 0 to 1 into 0 to 255.
inline uint8_t Byte(float part) { return static_cast<uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); }

// Turns a part of the screen, counted from its lower edge, into whole pixels counted from its upper edge.
inline SDL_Rect InPixels(const Rect& rect, int screenHeight) {
    const auto whole = [](float place) { return static_cast<int>(std::lround(std::clamp(place, -1e6f, 1e6f))); };
    const int left = whole(rect.x), top = whole(rect.y + rect.height), low = whole(rect.y);
    return {left, screenHeight - top, whole(rect.x + rect.width) - left, top - low};
}

}  // namespace engine
