#include "engine/draw/Renderer.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/draw/SoftwareRenderer.h"
#include "engine/draw/WindowRenderer.h"

namespace engine {

std::unique_ptr<Renderer> Renderer::Create(SDL_Window* window, int width, int height) {
    if (window) {
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        constexpr uint32_t kNeeded = SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC;
        if (SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, kNeeded))
            return std::make_unique<WindowRenderer>(renderer);
        Log(LogLevel::Info, "no graphics hardware: drawing by software");
    }
    return std::make_unique<SoftwareRenderer>(window, width, height);
}

}  // namespace engine
