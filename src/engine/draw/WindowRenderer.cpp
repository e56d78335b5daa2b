#include "engine/draw/WindowRenderer.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/Pixels.h"

namespace engine {

namespace {

// Return blend modes for colours that are already multiplied by their alpha.
SDL_BlendMode OverMode() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}
SDL_BlendMode AddMode() {
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD);
}

}  // namespace

SDL_Renderer* WindowRenderer::OpenHardware(SDL_Window* window) {
    return SDL_CreateRenderer(window, -1,
                              SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC);
}

WindowRenderer::WindowRenderer(SDL_Renderer* renderer)
    : mRenderer(renderer, SDL_DestroyRenderer), mWindow(SDL_RenderGetWindow(renderer)) {
    int width = 0, height = 0;
    SDL_GetRendererOutputSize(renderer, &width, &height);
    Resize(width, height);
}

WindowRenderer::~WindowRenderer() { SDL_DestroyTexture(mFrame); }

SDL_Texture* WindowRenderer::NewTarget(int width, int height) const {
    SDL_Texture* target =
        SDL_CreateTexture(mRenderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, width, height);
    if (!target) return nullptr;
    SDL_SetTextureScaleMode(target, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(target, SDL_BLENDMODE_NONE);
    return target;
}

void WindowRenderer::Resize(int width, int height) {
    if (width == mWidth && height == mHeight) return;
    mWidth = width;
    mHeight = height;
    SDL_SetRenderTarget(mRenderer.get(), nullptr);
    if (mFrame) SDL_DestroyTexture(mFrame);
    mFrame = NewTarget(width, height);
    SDL_SetRenderTarget(mRenderer.get(), mFrame);
    Clear({0, 0, 0, 1});
}

void WindowRenderer::Clear(Color color) {
    SDL_RenderSetClipRect(mRenderer.get(), nullptr);
    SDL_SetRenderDrawColor(mRenderer.get(), Byte(color.r), Byte(color.g), Byte(color.b), 255);
    SDL_RenderClear(mRenderer.get());
}

// Copies the texture to the graphics card. The renderer's end frees all copies.
SDL_Texture* WindowRenderer::Uploaded(Texture& texture) const {
    if (!texture.HasCopy(mDeviceLife)) {
        SDL_Texture* made = SDL_CreateTexture(mRenderer.get(), SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC,
                                              texture.Width(), texture.Height());
        if (!made) return nullptr;
        SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
        texture.SetCopy({made,
                         [renderer = std::weak_ptr(mRenderer)](SDL_Texture* gone) {
                             if (!renderer.expired()) SDL_DestroyTexture(gone);
                         }},
                        mDeviceLife);
    }
    const bool isWhole =
        texture.MakeReady() && texture.RenewCopy([&texture](const SDL_Rect& rows, const void* pixels, int pitch) {
            SDL_UpdateTexture(texture.CardCopy(), &rows, pixels, pitch);
        });
    if (isWhole) return texture.CardCopy();
    return texture.StandIn() ? Uploaded(*texture.StandIn()) : nullptr;
}

// Makes SDL's renderer anew: the old one belongs to the graphics context that is gone. When the system gives none yet,
// each frame tries again.
void WindowRenderer::Renew() {
    ++mDeviceLife;
    if (mWindow) {
        const bool isFirstTry = mRenderer != nullptr;
        mFrame = nullptr;  // ends with the renderer
        mRenderer = nullptr;
        mRenderer.reset(OpenHardware(mWindow), SDL_DestroyRenderer);
        if (!mRenderer && isFirstTry) Log(LogLevel::Error, std::string("the picture is lost: ") + SDL_GetError());
    }
    const int width = std::exchange(mWidth, 0), height = std::exchange(mHeight, 0);
    Resize(width, height);
}

void WindowRenderer::Draw(const DrawList& list) {
    SDL_Renderer* renderer = mRenderer.get();
    static const SDL_BlendMode over = OverMode(), add = AddMode();
    for (const DrawList::Batch& batch : list.Batches()) {
        if (batch.clip) {
            const SDL_Rect pixels = InPixels(*batch.clip, mHeight);
            if (pixels.w <= 0 || pixels.h <= 0) continue;
            SDL_RenderSetClipRect(renderer, &pixels);
        } else {
            SDL_RenderSetClipRect(renderer, nullptr);
        }
        SDL_Texture* texture = batch.texture ? Uploaded(*batch.texture) : nullptr;
        if (batch.texture && !texture) continue;  // the texture's pixels are still being made: a later frame shows it
        const SDL_BlendMode mode = batch.material == Material::Additive ? add : over;
        if (texture)
            SDL_SetTextureBlendMode(texture, mode);
        else
            SDL_SetRenderDrawBlendMode(renderer, mode);

        const DrawList::Vertex* first = list.Vertices().data() + batch.firstVertex;
        const uint16_t* indices = list.Indices().data() + batch.firstIndex;
        size_t count = batch.indexCount;
        if (batch.upright) {
            for (size_t corner = mQuadIndices.size() / 6 * 4; corner < batch.vertexCount; corner += 4)
                for (const int index : {0, 1, 2, 0, 2, 3})
                    mQuadIndices.push_back(static_cast<uint16_t>(corner + index));
            indices = mQuadIndices.data();
            count = batch.vertexCount / 4 * 6;
        }
        constexpr int kStride = sizeof(DrawList::Vertex);
        SDL_RenderGeometryRaw(renderer, texture, &first->x, kStride, reinterpret_cast<const SDL_Color*>(&first->color),
                              kStride, &first->u, kStride, static_cast<int>(batch.vertexCount), indices,
                              static_cast<int>(count), 2);
    }
    SDL_RenderSetClipRect(renderer, nullptr);
}

// Shrinks the frame to an eighth of its size in steps, and stretches it back.
void WindowRenderer::Blur() {
    if (!mFrame) return;
    std::vector<SDL_Texture*> steps{mFrame};
    for (int part = 2; part <= 8; part *= 2) {
        SDL_Texture* smaller = NewTarget(std::max(mWidth / part, 1), std::max(mHeight / part, 1));
        if (!smaller) break;
        SDL_SetRenderTarget(mRenderer.get(), smaller);
        SDL_RenderCopy(mRenderer.get(), steps.back(), nullptr, nullptr);
        steps.push_back(smaller);
    }
    for (; steps.size() > 1; steps.pop_back()) {
        SDL_SetRenderTarget(mRenderer.get(), steps[steps.size() - 2]);
        SDL_RenderCopy(mRenderer.get(), steps.back(), nullptr, nullptr);
        SDL_DestroyTexture(steps.back());
    }
}

void WindowRenderer::Present() {
    if (!mRenderer) return Renew();
    if (mFrame) {
        SDL_SetRenderTarget(mRenderer.get(), nullptr);
        SDL_RenderCopy(mRenderer.get(), mFrame, nullptr, nullptr);
    }
    SDL_RenderPresent(mRenderer.get());
    SDL_SetRenderTarget(mRenderer.get(), mFrame);
}

SDL_Surface* WindowRenderer::Picture() {
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, mWidth, mHeight, 24, SDL_PIXELFORMAT_RGB24);
    if (SDL_RenderReadPixels(mRenderer.get(), nullptr, SDL_PIXELFORMAT_RGB24, picture->pixels, picture->pitch) == 0)
        return picture;
    SDL_FreeSurface(picture);
    return nullptr;
}

}  // namespace engine
