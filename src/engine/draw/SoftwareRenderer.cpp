#include "engine/draw/SoftwareRenderer.h"

#include <SDL.h>

#include "engine/Pixels.h"

namespace engine {

namespace {

using Vertex = DrawList::Vertex;
constexpr uint32_t kEven = 0x00FF00FF, kOdd = 0xFF00FF00;

// ---- Changing pixels, four bytes at once, by factors from 0 to 256

uint32_t Scale(uint32_t pixel, uint32_t by) {
    return ((pixel & kEven) * by >> 8 & kEven) | ((pixel >> 8 & kEven) * by & kOdd);
}

// Leaves room between a pixel's bytes, so that one multiplication changes all four.
uint64_t Spread(uint32_t pixel) { return (pixel | static_cast<uint64_t>(pixel) << 24) & 0x00FF00FF00FF00FF; }

uint32_t Factor(uint32_t byte) { return byte + (byte >> 7); }

struct Tint {
    uint32_t red, green, blue, alpha;  // factors from 0 to 256
    bool none, even;                   // none: changes no colour; even: all four factors are equal

    explicit Tint(std::array<uint8_t, 4> color)
        : red(Factor(color[0])),
          green(Factor(color[1])),
          blue(Factor(color[2])),
          alpha(Factor(color[3])),
          none(red + green + blue + alpha == 1024),
          even(red == green && green == blue && blue == alpha) {}

    uint32_t operator()(uint32_t pixel) const {
        if (none) return pixel;
        if (even) return Scale(pixel, alpha);
        return ((pixel >> 24) * alpha >> 8) << 24 | ((pixel >> 16 & 0xFF) * red >> 8) << 16 |
               ((pixel >> 8 & 0xFF) * green >> 8) << 8 | ((pixel & 0xFF) * blue >> 8);
    }
};

uint32_t Pixel(std::array<uint8_t, 4> color) {
    return static_cast<uint32_t>(color[3]) << 24 | static_cast<uint32_t>(color[0]) << 16 |
           static_cast<uint32_t>(color[1]) << 8 | color[2];
}

void Over(uint32_t& under, uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    if (alpha == 255)
        under = pixel;
    else if (pixel)
        under = pixel + Scale(under, 256 - Factor(alpha));
}

void Add(uint32_t& under, uint32_t pixel) {
    const auto sum = [under, pixel](int shift) {
        return std::min((under >> shift & 0xFF) + (pixel >> shift & 0xFF), 255u) << shift;
    };
    under = 0xFF000000 | sum(16) | sum(8) | sum(0);
}

// ---- Reading colours from pictures

// Reads the colour at a place in a picture, given in 1/256 pixels, and mixes in the neighbouring pixels.
inline uint32_t Smooth(const Pixels& picture, int x, int y, int lastX, int lastY) {
    const int column = x >> 8, row = y >> 8, next = std::min(column + 1, lastX);
    const uint32_t* upper = picture.Row(row);
    const uint32_t* lower = picture.Row(std::min(row + 1, lastY));
    const uint32_t a = upper[column], b = upper[next], c = lower[column], d = lower[next];
    if (a == b && c == d && a == c) return a;
    const uint64_t right = x & 0xFF, down = y & 0xFF, both = right * down >> 8;
    const uint64_t sum = Spread(a) * (256 - right - down + both) + Spread(b) * (right - both) +
                         Spread(c) * (down - both) + Spread(d) * both;
    const uint64_t mixed = sum >> 8 & 0x00FF00FF00FF00FF;
    return static_cast<uint32_t>(mixed | mixed >> 24);
}

// Returns the picture, or a smaller copy of it when several of its pixels fall on one of the screen.
Texture* Suited(Texture* texture, float pixelsPerPixel) {
    for (; pixelsPerPixel >= 1.8f && texture->Width() > 1 && texture->Height() > 1; pixelsPerPixel /= 2)
        texture = texture->Half();
    return texture;
}

// ---- Drawing quads and triangles

struct Target {
    Pixels pixels;
    SDL_Rect clip;
    bool additive;

    template <class Source>
    void Span(int y, int from, int to, const Source& source) const {
        uint32_t* row = pixels.Row(y);
        if (additive)
            for (int x = from; x < to; ++x) Add(row[x], source(x));
        else
            for (int x = from; x < to; ++x) Over(row[x], source(x));
    }
};

// Turns pixels along one side of the drawn quad into places in the picture.
struct Steps {
    int first, step, low, last;  // first place and step in 1/256 pixels; lowest and highest pixel of the picture's part

    Steps(float from, float length, int pixels, int drawn) {
        const float start = from * static_cast<float>(pixels), size = length * static_cast<float>(pixels);
        const float each = size / static_cast<float>(drawn);
        first = static_cast<int>(std::lround((start + each / 2 - 0.5f) * 256));
        step = static_cast<int>(std::lround(each * 256));
        low = std::clamp(static_cast<int>(std::min(start, start + size) + 0.01f), 0, pixels - 1);
        last = std::clamp(static_cast<int>(std::ceil(std::max(start, start + size) - 0.01f)) - 1, low, pixels - 1);
    }
    int At(int index) const { return std::clamp(first + index * step, low << 8, last << 8); }
    bool Exact() const { return step == 256 && (first & 0xFF) == 0; }
};

void DrawUpright(const Target& target, const Vertex* quad, Texture* texture) {
    const auto left = static_cast<int>(quad[1].x), top = static_cast<int>(quad[1].y);
    const int width = static_cast<int>(quad[3].x) - left, height = static_cast<int>(quad[3].y) - top;
    const SDL_Rect& clip = target.clip;
    const int x0 = std::max(left, clip.x), x1 = std::min(left + width, clip.x + clip.w);
    const int y0 = std::max(top, clip.y), y1 = std::min(top + height, clip.y + clip.h);
    if (x0 >= x1) return;
    if (!texture) {
        const uint32_t pixel = Pixel(quad->color);
        for (int y = y0; y < y1; ++y) target.Span(y, x0, x1, [pixel](int) { return pixel; });
        return;
    }

    const float u = quad[1].u, v = quad[1].v, du = quad[3].u - u, dv = quad[3].v - v;
    texture =
        Suited(texture, std::min(std::abs(du) * static_cast<float>(texture->Width()) / static_cast<float>(width),
                                 std::abs(dv) * static_cast<float>(texture->Height()) / static_cast<float>(height)));
    const Pixels picture(texture->Surface());
    const Steps across(u, du, picture.width, width), down(v, dv, picture.height, height);
    const Tint tint(quad->color);
    if (across.Exact() && down.Exact()) {
        for (int y = y0; y < y1; ++y) {
            const uint32_t* row = picture.Row(down.At(y - top) >> 8);
            const int shift = (across.first >> 8) - left, last = across.last;
            target.Span(y, x0, x1, [=](int x) { return tint(row[std::min(x + shift, last)]); });
        }
        return;
    }
    for (int y = y0; y < y1; ++y) {
        const int at = down.At(y - top);
        target.Span(y, x0, x1,
                    [&](int x) { return tint(Smooth(picture, across.At(x - left), at, across.last, down.last)); });
    }
}

// A value that changes evenly over a triangle.
struct Slope {
    float start, x, y;

    Slope(const Vertex& a, const Vertex& b, const Vertex& c, float area, float atA, float atB, float atC) {
        x = ((atB - atA) * (c.y - a.y) - (atC - atA) * (b.y - a.y)) / area;
        y = ((atC - atA) * (b.x - a.x) - (atB - atA) * (c.x - a.x)) / area;
        start = atA - a.x * x - a.y * y;
    }
    float At(float atX, float atY) const { return start + x * atX + y * atY; }
};

// Where a side crosses a line of pixels: the same place whichever end is `from`, so that neighbours leave no gap.
float Crossing(const Vertex* from, const Vertex* to, float y) {
    if (from->y > to->y) std::swap(from, to);
    return from->x + (to->x - from->x) * (y - from->y) / (to->y - from->y);
}

// The part of a line of pixels that lies within a triangle: from, to. It is empty if from is not smaller than to.
std::pair<float, float> Within(const Vertex& a, const Vertex& b, const Vertex& c, float y) {
    float from = std::numeric_limits<float>::max(), to = std::numeric_limits<float>::lowest();
    for (const auto& [start, end] : {std::pair{&a, &b}, std::pair{&b, &c}, std::pair{&c, &a}}) {
        if ((start->y <= y) == (end->y <= y)) continue;
        const float x = Crossing(start, end, y);
        from = std::min(from, x);
        to = std::max(to, x);
    }
    return {from, to};
}

// Returns the first pixel whose middle lies between two places, and the one after the last, within the drawn range.
std::pair<int, int> Covered(float from, float to, int first, int count) {
    return {std::max(static_cast<int>(std::ceil(std::max(from, -1.0f) - 0.5f)), first),
            std::min(static_cast<int>(std::ceil(std::min(to, 32000.0f) - 0.5f)), first + count)};
}

void DrawTriangle(const Target& target, const Vertex& a, const Vertex& b, const Vertex& c, Texture* texture) {
    const float area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
    if (std::abs(area) < 0.01f || !std::isfinite(area)) return;
    const auto slope = [&](auto part) { return Slope(a, b, c, area, part(a), part(b), part(c)); };

    std::optional<Pixels> picture;
    float width = 1, height = 1;
    if (texture) {
        const float texels = std::abs((b.u - a.u) * (c.v - a.v) - (c.u - a.u) * (b.v - a.v)) *
                             static_cast<float>(texture->Width()) * static_cast<float>(texture->Height());
        picture.emplace(Suited(texture, std::sqrt(texels / std::abs(area)))->Surface());
        width = static_cast<float>(picture->width) * 256;
        height = static_cast<float>(picture->height) * 256;
    }
    const Slope u = slope([width](const Vertex& at) { return at.u * width - 128; });
    const Slope v = slope([height](const Vertex& at) { return at.v * height - 128; });
    const bool oneColor = a.color == b.color && b.color == c.color;
    const auto channel = [&](size_t index) {
        return slope([index](const Vertex& at) { return static_cast<float>(at.color[index]); });
    };
    const std::array<Slope, 4> colors{channel(0), channel(1), channel(2), channel(3)};
    const Tint tint(a.color);
    const uint32_t plain = Pixel(a.color);

    const auto [lowest, highest] = std::minmax({a.y, b.y, c.y});
    const auto [y0, y1] = Covered(lowest, highest, target.clip.y, target.clip.h);
    for (int y = y0; y < y1; ++y) {
        const float middle = static_cast<float>(y) + 0.5f;
        const auto [from, to] = Within(a, b, c, middle);
        if (from >= to) continue;
        const auto [x0, x1] = Covered(from, to, target.clip.x, target.clip.w);
        target.Span(y, x0, x1, [&](int x) {
            const float at = static_cast<float>(x) + 0.5f;
            std::array<uint8_t, 4> color = a.color;
            if (!oneColor) {
                for (size_t index = 0; index < 4; ++index)
                    color[index] = static_cast<uint8_t>(std::clamp(colors[index].At(at, middle), 0.0f, 255.0f));
            }
            if (!picture) return oneColor ? plain : Pixel(color);
            const int lastX = picture->width - 1, lastY = picture->height - 1;
            const uint32_t pixel = Smooth(*picture, std::clamp(static_cast<int>(u.At(at, middle)), 0, lastX << 8),
                                          std::clamp(static_cast<int>(v.At(at, middle)), 0, lastY << 8), lastX, lastY);
            return oneColor ? tint(pixel) : Tint(color)(pixel);
        });
    }
}

}  // namespace

SoftwareRenderer::SoftwareRenderer(SDL_Window* window, int width, int height) : mWindow(window) {
    Resize(width, height);
}

SoftwareRenderer::~SoftwareRenderer() { SDL_FreeSurface(mTarget); }

void SoftwareRenderer::Resize(int width, int height) {
    SDL_FreeSurface(mTarget);
    mTarget = Pixels::New(width, height);
    Clear({0, 0, 0, 1});
}

void SoftwareRenderer::Clear(Color color) {
    SDL_FillRect(mTarget, nullptr, Pixel({Byte(color.r), Byte(color.g), Byte(color.b), 255}));
}

void SoftwareRenderer::Draw(const DrawList& list) {
    const SDL_Rect all{0, 0, mTarget->w, mTarget->h};
    for (const DrawList::Batch& batch : list.Batches()) {
        Target target{Pixels(mTarget), all, batch.material == Material::Additive};
        if (batch.clip) {
            const SDL_Rect clip = InPixels(*batch.clip, mTarget->h);
            if (!SDL_IntersectRect(&all, &clip, &target.clip)) continue;
        }
        const Vertex* vertices = list.Vertices().data() + batch.firstVertex;
        if (batch.upright) {
            for (size_t quad = 0; quad < batch.vertexCount; quad += 4)
                DrawUpright(target, vertices + quad, batch.texture);
            continue;
        }
        const uint16_t* indices = list.Indices().data() + batch.firstIndex;
        for (size_t index = 0; index + 2 < batch.indexCount; index += 3) {
            DrawTriangle(target, vertices[indices[index]], vertices[indices[index + 1]], vertices[indices[index + 2]],
                         batch.texture);
        }
    }
}

// Shrinks the picture to an eighth of its size and stretches it back.
void SoftwareRenderer::Blur() {
    Texture sharp("", SDL_DuplicateSurface(mTarget));
    Texture* small = sharp.Half()->Half()->Half();
    const auto width = static_cast<float>(mTarget->w), height = static_cast<float>(mTarget->h);
    const std::array<uint8_t, 4> white{255, 255, 255, 255};
    const Vertex quad[4]{
        {0, height, white, 0, 1}, {0, 0, white, 0, 0}, {width, 0, white, 1, 0}, {width, height, white, 1, 1}};
    DrawUpright({Pixels(mTarget), {0, 0, mTarget->w, mTarget->h}, false}, quad, small);
}

void SoftwareRenderer::Present() {
    if (!mWindow) return;
    SDL_BlitSurface(mTarget, nullptr, SDL_GetWindowSurface(mWindow), nullptr);
    SDL_UpdateWindowSurface(mWindow);
}

SDL_Surface* SoftwareRenderer::Picture() { return SDL_ConvertSurfaceFormat(mTarget, SDL_PIXELFORMAT_RGB24, 0); }

}  // namespace engine
