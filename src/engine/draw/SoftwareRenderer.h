#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

// Draws into memory on the processor, pictures smoothed as the hardware does. SDL's own software renderer takes the
// nearest pixel, which tears figures and scaled pictures apart.
class SoftwareRenderer final : public Renderer {
public:
    SoftwareRenderer(SDL_Window* window, int width, int height);
    ~SoftwareRenderer() override;

    bool WaitsForPictures() const override { return true; }
    void Resize(int width, int height) override;
    void Clear(Color color) override;
    void Draw(const DrawList& list) override;
    void Blur() override;
    void Present() override;
    SDL_Surface* Picture() override;

private:
    SDL_Window* mWindow;
    SDL_Surface* mTarget = nullptr;
};

}  // namespace engine
