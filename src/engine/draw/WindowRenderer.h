#pragma once
#include "engine/draw/Renderer.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

// Draws by the graphics hardware, through SDL.
class WindowRenderer final : public Renderer {
public:
    // Returns a renderer that uses the graphics hardware; none where there is no such hardware.
    static SDL_Renderer* OpenHardware(SDL_Window* window);
    explicit WindowRenderer(SDL_Renderer* renderer);  // takes ownership of the renderer
    ~WindowRenderer() override;

    void Resize(int width, int height) override;
    void Renew() override;
    void Clear(Color color) override;
    void Draw(const DrawList& list) override;
    void Blur() override;
    void Present() override;
    SDL_Surface* Picture() override;

private:
    SDL_Texture* Uploaded(Texture& texture) const;  // none while the texture's pixels are still being made
    SDL_Texture* NewTarget(int width, int height) const;

    std::shared_ptr<SDL_Renderer> mRenderer;  // null while the hardware gives none after a loss
    SDL_Window* const mWindow;                // null when nothing is shown
    SDL_Texture* mFrame = nullptr;            // what is being drawn; shown by Present
    int mWidth = 0, mHeight = 0;
    int mDeviceLife = 1;
    std::vector<uint16_t> mQuadIndices;
};

}  // namespace engine
