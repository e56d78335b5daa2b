#include "engine/Asset.h"

#include <SDL_image.h>

#include "engine/Log.h"
#include "engine/Node.h"

namespace engine {

namespace {

// Drawing works with colours multiplied by their alpha: edges of scaled pictures keep their colour that way.
SDL_Surface* Premultiplied(SDL_Surface* surface) {
    if (!surface) surface = SDL_CreateRGBSurfaceWithFormat(0, 1, 1, 32, SDL_PIXELFORMAT_ARGB8888);
    const bool opaque = !surface->format->Amask && !surface->format->palette && !SDL_HasColorKey(surface);
    if (surface->format->format != SDL_PIXELFORMAT_ARGB8888) {
        SDL_Surface* converted = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_ARGB8888, 0);
        SDL_FreeSurface(surface);
        surface = converted;
    }
    if (!opaque) {
        SDL_PremultiplyAlpha(surface->w, surface->h, SDL_PIXELFORMAT_ARGB8888, surface->pixels, surface->pitch,
                             SDL_PIXELFORMAT_ARGB8888, surface->pixels, surface->pitch);
    }
    return surface;
}

uint32_t* Row(SDL_Surface* surface, int y) {
    return reinterpret_cast<uint32_t*>(static_cast<uint8_t*>(surface->pixels) +
                                       static_cast<ptrdiff_t>(y) * surface->pitch);
}

uint32_t GreyPixel(uint32_t pixel) {
    const uint32_t light = ((pixel >> 16 & 0xFF) * 77 + (pixel >> 8 & 0xFF) * 150 + (pixel & 0xFF) * 29) >> 8;
    return (pixel & 0xFF000000) | light << 16 | light << 8 | light;
}

uint32_t Average(uint32_t a, uint32_t b, uint32_t c, uint32_t d) {
    constexpr uint32_t kEven = 0x00FF00FF;
    const uint32_t low = ((a & kEven) + (b & kEven) + (c & kEven) + (d & kEven) + 0x00020002) >> 2 & kEven;
    const uint32_t high =
        ((a >> 8 & kEven) + (b >> 8 & kEven) + (c >> 8 & kEven) + (d >> 8 & kEven) + 0x00020002) >> 2 & kEven;
    return low | high << 8;
}

SDL_Surface* NewSurface(int width, int height) {
    return SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_ARGB8888);
}

}  // namespace

Texture::Texture(std::string name, SDL_Surface* surface)
    : Asset(std::move(name)), mSurface(Premultiplied(surface)), mWidth(mSurface->w), mHeight(mSurface->h) {}

Texture::~Texture() { SDL_FreeSurface(mSurface); }

std::unique_ptr<Texture> Texture::Read(std::string name, std::string_view file) {
    SDL_Surface* surface = IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
    if (!surface) {
        Log(LogLevel::Warning, "no picture: " + name);
        return nullptr;
    }
    return std::make_unique<Texture>(std::move(name), surface);
}

void Texture::Changed(int firstRow, int rows) {
    mGrey.reset();
    mHalf.reset();
    const bool stale = mStaleFrom < mStaleTo;
    mStaleFrom = stale ? std::min(mStaleFrom, firstRow) : firstRow;
    mStaleTo = stale ? std::max(mStaleTo, firstRow + rows) : firstRow + rows;
}

Texture* Texture::Grey() {
    if (mGrey) return mGrey.get();
    SDL_Surface* grey = NewSurface(mWidth, mHeight);
    for (int y = 0; y < mHeight; ++y)
        std::transform(Row(mSurface, y), Row(mSurface, y) + mWidth, Row(grey, y), GreyPixel);
    mGrey.reset(new Texture(*this, grey));
    return mGrey.get();
}

Texture* Texture::Half() {
    if (mHalf) return mHalf.get();
    const int width = std::max(mWidth / 2, 1), height = std::max(mHeight / 2, 1);
    SDL_Surface* half = NewSurface(width, height);
    for (int y = 0; y < height; ++y) {
        const uint32_t* upper = Row(mSurface, std::min(y * 2, mHeight - 1));
        const uint32_t* lower = Row(mSurface, std::min(y * 2 + 1, mHeight - 1));
        uint32_t* target = Row(half, y);
        for (int x = 0; x < width; ++x) {
            const int left = std::min(x * 2, mWidth - 1), right = std::min(x * 2 + 1, mWidth - 1);
            target[x] = Average(upper[left], upper[right], lower[left], lower[right]);
        }
    }
    mHalf.reset(new Texture(*this, half));
    return mHalf.get();
}

Texture::Texture(const Texture& source, SDL_Surface* derived)
    : Asset(source.Name()), mSurface(derived), mWidth(derived->w), mHeight(derived->h) {}

Sprite::Sprite(std::string name, Texture* texture, Rect area, Vec2 pivot)
    : Asset(std::move(name)), texture(texture), area(area), pivot(pivot) {}

Rect Sprite::TextureRect() const {
    if (!texture) return {0, 0, 1, 1};
    const float width = static_cast<float>(texture->Width()), height = static_cast<float>(texture->Height());
    return {area.x / width, 1 - (area.y + area.height) / height, area.width / width, area.height / height};
}

TemplateAsset::TemplateAsset(std::string name, std::unique_ptr<Node> root)
    : Asset(std::move(name)), mRoot(std::move(root)) {}
TemplateAsset::TemplateAsset(std::string name, Maker maker) : Asset(std::move(name)), mMaker(std::move(maker)) {}
TemplateAsset::~TemplateAsset() = default;

Node* TemplateAsset::Root() const {
    if (!mRoot && mMaker) Guarded(Name(), [this] { mRoot = std::exchange(mMaker, nullptr)(); });
    return mRoot.get();
}

std::unique_ptr<Node> TemplateAsset::TakeRoot() {
    Root();
    return std::move(mRoot);
}

Node* TemplateAsset::Instantiate(Node* parent) const { return Root() ? mRoot->Clone(parent) : nullptr; }

}  // namespace engine
