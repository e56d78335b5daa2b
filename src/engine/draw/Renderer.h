#pragma once
#include "engine/draw/DrawList.h"

struct SDL_Surface;
struct SDL_Window;

namespace engine {

// Puts draw lists on the screen, or into a picture in memory: the same picture either way.
class Renderer {
public:
    // Draws by the graphics hardware where there is one, else by software; without a window, into memory only.
    static std::unique_ptr<Renderer> Create(SDL_Window* window, int width, int height);
    virtual ~Renderer() = default;

    // Whether every frame is drawn complete. If not, pictures that are still being made appear in a later frame.
    virtual bool IsWhole() const { return false; }
    virtual void Resize(int width, int height) = 0;
    // Called when the graphics device forgot everything, as phones do while the game is away.
    virtual void Renew() {}
    virtual void Clear(Color color) = 0;
    virtual void Draw(const DrawList& list) = 0;
    virtual void Blur() = 0;  // blurs what was drawn so far
    virtual void Present() = 0;
    // The last frame, to be freed by the caller; none when it cannot be had.
    virtual SDL_Surface* Picture() = 0;
};

}  // namespace engine
