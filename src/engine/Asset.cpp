#include "engine/Asset.h"

#include <SDL_image.h>

#include "engine/Background.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Pixels.h"

namespace engine {

namespace {

constexpr int kPixelsAPicture = 1 << 18;  // pixels sent to the graphics card in a frame: 1 MB takes half a millisecond
int pixelsLeft = kPixelsAPicture;
bool anyPending = false;

// Turns a decoder's pixel, 0xAABBGGRR, into one of ours, with its colours multiplied by their alpha.
uint32_t PremultipliedPixel(uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    const auto part = [alpha](uint32_t color) {
        const uint32_t product = (color & 0xFF) * alpha;
        return (product + 1 + (product >> 8)) >> 8;  // divides by 255
    };
    return (pixel & 0xFF000000) | part(pixel) << 16 | part(pixel >> 8) << 8 | part(pixel >> 16);
}

template <uint32_t (*Change)(uint32_t pixel)>
void ChangePixels(SDL_Surface* surface) {
    const Pixels pixels(surface);
    for (int y = 0; y < pixels.height; ++y)
        std::transform(pixels.Row(y), pixels.Row(y) + pixels.width, pixels.Row(y), Change);
}

// Multiplies the colours by their alpha: that way the edges of scaled pictures keep their colour.
SDL_Surface* Premultiplied(SDL_Surface* surface) {
    if (!surface) surface = Pixels::New(1, 1);
    if (surface->format->format == SDL_PIXELFORMAT_ABGR8888) {  // what the decoders return: no second picture is needed
        ChangePixels<PremultipliedPixel>(surface);
        SDL_FreeFormat(std::exchange(surface->format, SDL_AllocFormat(SDL_PIXELFORMAT_ARGB8888)));
        return surface;
    }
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

SDL_Surface* Decoded(std::string_view file) {
    static const int known = IMG_Init(IMG_INIT_PNG | IMG_INIT_WEBP);  // loads both decoders, once
    (void)known;
    return IMG_Load_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
}

// Reads width and height from the head of a PNG or lossless WebP file; returns none for other formats.
std::optional<std::pair<int, int>> SizeOf(std::string_view file) {
    if (file.size() > 25 && file.starts_with("RIFF") && file.substr(8, 8) == "WEBPVP8L") {
        uint32_t bits = 0;
        std::memcpy(&bits, file.data() + 21, 4);
        return std::pair{static_cast<int>(bits & 0x3FFF) + 1, static_cast<int>(bits >> 14 & 0x3FFF) + 1};
    }
    if (!file.starts_with("\x89PNG\r\n\x1A\n") || file.size() < 24) return std::nullopt;
    const auto number = [file](size_t at) {
        uint32_t value = 0;
        for (size_t index = 0; index < 4; ++index) value = value << 8 | static_cast<uint8_t>(file[at + index]);
        return static_cast<int>(std::min(value, 1u << 16));
    };
    return std::pair{number(16), number(20)};
}

}  // namespace

// Frees a large picture in the background: giving its memory back takes as long as filling it.
void FreeSurface::operator()(SDL_Surface* surface) const {
    constexpr int kLarge = 1 << 16;
    if (!surface || surface->w * surface->h < kLarge) return SDL_FreeSurface(surface);
    Background::Run<bool>([surface] {
        SDL_FreeSurface(surface);
        return true;
    }).Forget();
}

Texture::Texture(std::string name, SDL_Surface* surface)
    : Asset(std::move(name)), mSurface(Premultiplied(surface)), mWidth(mSurface->w), mHeight(mSurface->h) {}
Texture::Texture(std::string name, int width, int height, Maker make)
    : Asset(std::move(name)), mMake(std::move(make)), mWidth(width), mHeight(height) {}

std::unique_ptr<Texture> Texture::Read(std::string name, HeldBytes file) {
    const auto size = SizeOf(file.bytes);
    SDL_Surface* other = size ? nullptr : Decoded(file.bytes);  // the size of other formats is known only once decoded
    if (other) return std::make_unique<Texture>(std::move(name), other);
    constexpr int kLargest = 8192;
    if (!size || std::min(size->first, size->second) < 1 || std::max(size->first, size->second) > kLargest) {
        Log(LogLevel::Warning, "no picture: " + name);
        return nullptr;
    }
    return std::unique_ptr<Texture>(new Texture(name, size->first, size->second, [name, file = std::move(file), size] {
        SDL_Surface* surface = Decoded(file.bytes);
        if (!surface) Log(LogLevel::Warning, "damaged picture: " + name);
        return SurfaceHandle(surface ? Premultiplied(surface) : Pixels::New(size->first, size->second));
    }));
}

std::unique_ptr<Texture> Texture::Blank(std::string name, int width, int height) {
    std::unique_ptr<Texture> blank(new Texture(std::move(name), width, height, nullptr));
    blank->mPixels = {std::calloc(static_cast<size_t>(height), static_cast<size_t>(width) * 4), std::free};
    blank->mSurface.reset(SDL_CreateRGBSurfaceWithFormatFrom(blank->mPixels.get(), width, height, 32, width * 4,
                                                             SDL_PIXELFORMAT_ARGB8888));
    return blank;
}

SDL_Surface* Texture::Surface() {
    if (!mSurface) mSurface = mMake();
    return mSurface.get();
}

void Texture::FreePixels() {
    if (mMake) mSurface = nullptr;
}

void Texture::MarkChanged(int firstRow, int rows) {
    mDrawnTo = std::max(mDrawnTo, firstRow + rows);
    mGrey.reset();
    mHalf.reset();
    const bool stale = mStaleFrom < mStaleTo;
    mStaleFrom = stale ? std::min(mStaleFrom, firstRow) : firstRow;
    mStaleTo = stale ? std::max(mStaleTo, firstRow + rows) : firstRow + rows;
}

void Texture::SetCopy(std::shared_ptr<SDL_Texture> copy, int card) {
    mCopy = std::move(copy);
    mCopyOf = card;
    mStaleFrom = 0;
    mStaleTo = mPixels ? mDrawnTo : mHeight;
}

bool Texture::MakeReady() {
    if (mStaleFrom >= mStaleTo || mSurface) return true;
    anyPending = true;
    if (!std::exchange(mIsPending, true)) MakeInBackground().Forget();
    return false;
}

Task<> Texture::MakeInBackground() {
    const Ref<Texture> texture = this;
    const auto making = Background::Run<SurfaceHandle>(mMake);
    SurfaceHandle made = co_await making;
    if (!texture) co_return;
    mIsPending = false;
    if (!mSurface) mSurface = std::move(made);
}

void Texture::BeginPicture() {
    pixelsLeft = kPixelsAPicture;
    anyPending = false;
}

bool Texture::AnyPending() { return anyPending; }

bool Texture::RenewCopy(const Take& take) {
    if (mStaleFrom < mStaleTo) {
        const int lacking = mStaleTo - mStaleFrom;
        const int count = mMake ? std::min(lacking, (pixelsLeft + mWidth - 1) / mWidth) : lacking;
        anyPending = anyPending || count < lacking;
        if (count == 0) return false;
        const SDL_Rect rows{0, mStaleFrom, mWidth, count};
        const Pixels pixels(Surface());
        take(rows, pixels.Row(rows.y), pixels.pitch * 4);
        pixelsLeft = std::max(pixelsLeft - count * mWidth, 0);
        mStaleFrom += count;
        if (count < lacking) return false;
    }
    mStaleFrom = mStaleTo = 0;
    FreePixels();
    return true;
}

Texture* Texture::Grey() {
    if (mGrey) return mGrey.get();
    const auto greyed = [](SurfaceHandle surface) {
        ChangePixels<GreyPixel>(surface.get());
        return surface;
    };
    if (mMake) {
        mGrey.reset(new Texture(Name(), mWidth, mHeight, [greyed, make = mMake] { return greyed(make()); }));
        mGrey->mStandIn = this;
    } else {
        mGrey.reset(new Texture(Name(), mWidth, mHeight, nullptr));
        mGrey->mSurface = greyed(SurfaceHandle(SDL_DuplicateSurface(mSurface.get())));
    }
    return mGrey.get();
}

Texture* Texture::Half() {
    if (mHalf) return mHalf.get();
    mHalf.reset(new Texture(Name(), std::max(mWidth / 2, 1), std::max(mHeight / 2, 1), [this] {
        const bool held = mSurface != nullptr;
        SDL_Surface* half = Pixels::New(mWidth / 2, mHeight / 2);
        const Pixels from(Surface()), to(half);
        for (int y = 0; y < to.height; ++y) {
            const uint32_t* upper = from.Row(std::min(y * 2, mHeight - 1));
            const uint32_t* lower = from.Row(std::min(y * 2 + 1, mHeight - 1));
            for (int x = 0; x < to.width; ++x) {
                const int left = std::min(x * 2, mWidth - 1), right = std::min(x * 2 + 1, mWidth - 1);
                to.Row(y)[x] = Average(upper[left], upper[right], lower[left], lower[right]);
            }
        }
        if (!held) FreePixels();
        return SurfaceHandle(half);
    }));
    return mHalf.get();
}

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

void TemplateAsset::Make(bool isPart) const {
    RunGuarded(Name(), [this, isPart] {
        Maker maker = std::exchange(mMaker, nullptr);  // a maker that fails is not tried again
        mRoot = maker(isPart);
        if (!mRoot) mMaker = std::move(maker);
    });
}

bool TemplateAsset::MakePart() const {
    if (!mMaker) return false;
    Make(true);
    return true;
}

Node* TemplateAsset::Root() const {
    if (mMaker) Make(false);
    return mRoot.get();
}

std::unique_ptr<Node> TemplateAsset::TakeRoot() {
    Root();
    return std::move(mRoot);
}

Node* TemplateAsset::Instantiate(Node* parent) const { return Root() ? mRoot->Clone(parent) : nullptr; }

}  // namespace engine
