#pragma once
#include "engine/draw/DrawList.h"

struct SDL_Surface;
struct SDL_Window;

namespace engine {

// Puts draw lists on the screen, or into a picture in memory: the same picture either way.
class Renderer {
public:
    // Makes a renderer that uses the graphics hardware, if any, else software; without a window it draws to memory.
    static std::unique_ptr<Renderer> Create(SDL_Window* window, int width, int height);
    virtual ~Renderer() = default;

    // Whether every frame is drawn complete. If not, pictures that are still being made appear in a later frame.
    virtual bool WaitsForPictures() const { return false; }
    virtual void Resize(int width, int height) = 0;
    // Called when the graphics device has lost all pictures, as happens on phones while the game is in the background.
    virtual void Renew() {}
    virtual void Clear(Color color) = 0;
    virtual void Draw(const DrawList& list) = 0;
    virtual void Blur() = 0;  // blurs what was drawn so far
    virtual void Present() = 0;
    // Returns the last frame, to be freed by the caller; none if it cannot be read.
    virtual SDL_Surface* Picture() = 0;
};

}  // namespace engine
