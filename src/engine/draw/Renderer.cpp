#include "engine/draw/Renderer.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/draw/SoftwareRenderer.h"
#include "engine/draw/WindowRenderer.h"

namespace engine {

std::unique_ptr<Renderer> Renderer::Create(SDL_Window* window, int width, int height) {
    if (window) {
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        if (SDL_Renderer* renderer = WindowRenderer::OpenHardware(window))
            return std::make_unique<WindowRenderer>(renderer);
        Log(LogLevel::Info, "no graphics hardware: drawing by software");
    }
    return std::make_unique<SoftwareRenderer>(window, width, height);
}

}  // namespace engine
