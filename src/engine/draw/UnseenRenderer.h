#pragma once
#include "engine/draw/Renderer.h"

namespace engine {

// A screen that nobody looks at. It takes what a graphics card would be given and draws nothing, so that a frame is the
// same work with a window and without.
class UnseenRenderer final : public Renderer {
public:
    void Resize(int, int) override {}
    void Clear(Color) override {}
    void Draw(const DrawList& list) override;
    void Blur() override {}
    void Present() override {}
    SDL_Surface* Picture() override { return nullptr; }

private:
    void Take(const void* bytes, size_t size);
    void Take(Texture& texture);

    std::vector<char> mTaken;
};

}  // namespace engine
