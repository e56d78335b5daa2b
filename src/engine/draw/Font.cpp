#include "engine/draw/Font.h"

#include <SDL_ttf.h>

#include "engine/Asset.h"
#include "engine/HeldBytes.h"
#include "engine/Log.h"
#include "engine/Pixels.h"

namespace engine {

namespace {

constexpr int kPageSize = 1024, kMostPages = 12;
constexpr int kMostAtOnce = 30;  // about a millisecond and a half
constexpr int kMeasured = 200;   // advances are taken from a large size, where rounding does not matter

struct CloseFont {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using FontHandle = std::unique_ptr<TTF_Font, CloseFont>;

// The characters of one size and style.
using Face = std::unordered_map<char32_t, Glyph>;

// Filled row by row, each as high as its highest character.
struct Page {
    std::unique_ptr<Texture> texture;
    int x = 0, y = 0, rowHeight = 0;
};

struct State {
    HeldBytes file;
    FontHandle measured, drawn;
    int pixels = 0, outline = 0;  // of the drawn one now
    float ascent = 0.9f, lineHeight = 1.2f;
    std::unordered_map<char32_t, float> advances;
    std::map<std::tuple<int, bool, int>, Face> faces;
    std::vector<Page> pages;
    int generation = 0;
    int made = 0;  // characters since the last picture
    bool searched = false;
};
State& Now() {
    static State& state = *new State;
    return state;
}

FontHandle Open(const HeldBytes& file, int pixels) {
    if (!TTF_WasInit()) TTF_Init();
    FontHandle font(
        TTF_OpenFontRW(SDL_RWFromConstMem(file.bytes.data(), static_cast<int>(file.bytes.size())), 1, pixels));
    if (font) {
        TTF_SetFontHinting(font.get(), TTF_HINTING_LIGHT);
        TTF_SetFontKerning(font.get(), 0);
    }
    return font;
}

bool Use(const HeldBytes& file) {
    State& now = Now();
    now.measured = Open(file, kMeasured);
    TTF_Font* font = now.measured.get();
    if (!font) return false;
    now.file = file;
    TTF_SetFontHinting(font, TTF_HINTING_NONE);
    now.ascent = static_cast<float>(TTF_FontAscent(font)) / kMeasured;
    now.lineHeight = static_cast<float>(TTF_FontLineSkip(font)) / kMeasured;
    return true;
}

// A font with Chinese characters, where systems keep it.
void Search() {
    if (std::exchange(Now().searched, true)) return;
    const char* const places[] = {"assets/fonts/font.ttf",
                                  "/usr/share/fonts/truetype/wqy/wqy-microhei.ttc",
                                  "/usr/share/fonts/wqy-microhei/wqy-microhei.ttc",
                                  "/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc",
                                  "/usr/share/fonts/truetype/droid/DroidSansFallbackFull.ttf",
                                  "/system/fonts/NotoSansCJK-Regular.ttc",
                                  "/system/fonts/DroidSansFallback.ttf",
                                  "/usr/share/fonts/truetype/dejavu/DejaVuSans.ttf"};
    for (const char* place : places)
        if (const auto file = HeldBytes::OfFile(place); file && Use(*file)) return;
    Log(LogLevel::Error, "no font found: texts stay empty");
}

TTF_Font* Measured() {
    Search();
    return Now().measured.get();
}

// Room for a character; the margin keeps neighbours out when it is drawn scaled.
std::pair<Texture*, SDL_Rect> Place(int width, int height) {
    const int wide = width + 2, high = height + 2;
    if (!Now().pages.empty()) {
        Page& page = Now().pages.back();
        if (page.x + wide > kPageSize) {
            page.x = 0;
            page.y += std::exchange(page.rowHeight, 0);
        }
        if (page.y + high <= kPageSize) {
            const SDL_Rect place{page.x + 1, page.y + 1, width, height};
            page.x += wide;
            page.rowHeight = std::max(page.rowHeight, high);
            return {page.texture.get(), place};
        }
    }
    Now().pages.push_back({Texture::Blank("characters", kPageSize, kPageSize)});
    return Place(width, height);
}

// White, and as opaque as the source; colours multiplied with alpha. Bold strokes reach further to the right.
void CopyCoverage(const Pixels& from, SDL_Rect area, const Pixels& to, SDL_Rect place, float bold) {
    for (int y = 0; y < area.h; ++y) {
        const uint32_t* source = from.Row(area.y + y) + area.x;
        const auto coverage = [&](int x) { return x >= 0 && x < area.w ? source[x] >> 24 : 0; };
        uint32_t* target = to.Row(place.y + y) + place.x;
        for (int x = 0; x < place.w; ++x) {
            uint32_t most = coverage(x);
            float reach = bold;
            for (int back = 1; reach > 0; ++back, --reach)
                most = std::max(most,
                                static_cast<uint32_t>(static_cast<float>(coverage(x - back)) * std::min(reach, 1.0f)));
            target[x] = most * 0x01010101u;
        }
    }
}

SDL_Rect Inked(const Pixels& pixels) {
    int left = pixels.width, top = pixels.height, right = 0, bottom = 0;
    for (int y = 0; y < pixels.height; ++y) {
        const uint32_t* row = pixels.Row(y);
        for (int x = 0; x < pixels.width; ++x) {
            if (!(row[x] >> 24)) continue;
            left = std::min(left, x);
            right = std::max(right, x + 1);
            top = std::min(top, y);
            bottom = y + 1;
        }
    }
    return {left, top, std::max(right - left, 0), std::max(bottom - top, 0)};
}

// The one handle that draws, brought to this size.
TTF_Font* Sized(int pixels, int outline) {
    State& now = Now();
    if (!now.drawn && now.measured) now.drawn = Open(now.file, now.pixels = pixels);
    TTF_Font* font = now.drawn.get();
    if (!font) return nullptr;
    if (std::exchange(now.pixels, pixels) != pixels) TTF_SetFontSize(font, pixels);
    if (std::exchange(now.outline, outline) != outline) TTF_SetFontOutline(font, outline);
    return font;
}

// What stands at a place of a page, from the pen.
Glyph Placed(Texture* page, SDL_Rect place, int left, int top) {
    page->Changed(place.y, place.h);
    constexpr auto kPart = 1.0f / kPageSize;
    const Rect area{static_cast<float>(place.x) * kPart, static_cast<float>(place.y) * kPart,
                    static_cast<float>(place.w) * kPart, static_cast<float>(place.h) * kPart};
    return {page, area, place.w, place.h, left, top};
}

bool FitsPage(int width, int height) { return std::max(width, height) < kPageSize - 2; }

Glyph Rasterise(TTF_Font* font, char32_t character, float bold) {
    Glyph glyph;
    SDL_Surface* drawn = font ? TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}) : nullptr;
    if (!drawn) return glyph;
    const SDL_Rect inked = Inked(Pixels(drawn));
    if (inked.w > 0 && FitsPage(inked.w, inked.h)) {
        int minX = 0, maxX = 0, minY = 0, maxY = 0, advance = 0;
        TTF_GlyphMetrics32(font, character, &minX, &maxX, &minY, &maxY, &advance);
        const auto [page, place] = Place(inked.w + static_cast<int>(std::ceil(bold)), inked.h);
        CopyCoverage(Pixels(drawn), inked, Pixels(page->Surface()), place, bold);
        glyph = Placed(page, place, inked.x + std::min(minX, 0), TTF_FontAscent(font) - inked.y);
    }
    SDL_FreeSurface(drawn);
    return glyph;
}

// A character with so much added on all sides: each pixel takes the most of those within reach. A fifteenth of what
// tracing the strokes costs.
Glyph Grown(const Glyph& plain, int reach) {
    const int width = plain.width + 2 * reach, height = plain.height + 2 * reach;
    if (!plain.page || !FitsPage(width, height)) return plain;
    const auto [page, place] = Place(width, height);
    const Pixels from(plain.page->Surface()), to(page->Surface());
    const int left = static_cast<int>(std::lround(plain.area.x * kPageSize));
    const int top = static_cast<int>(std::lround(plain.area.y * kPageSize));
    const auto add = [&](int right, int down, uint32_t part) {  // the character once more, so far away and so faint
        for (int y = 0; y < plain.height; ++y) {
            const uint32_t* source = from.Row(top + y) + left;
            uint32_t* target = to.Row(place.y + reach + down + y) + place.x + reach + right;
            for (int x = 0; x < plain.width; ++x) target[x] = std::max(target[x], (source[x] & 0xFF) * part >> 8);
        }
    };
    for (int down = -reach; down <= reach; ++down) {
        for (int right = -reach; right <= reach; ++right) {
            const float away = std::hypot(static_cast<float>(down), static_cast<float>(right));
            const float part = std::clamp(static_cast<float>(reach + 1) - away, 0.0f, 1.0f);
            if (part > 0) add(right, down, static_cast<uint32_t>(part * 256));
        }
    }
    for (int y = 0; y < height; ++y) {
        uint32_t* row = to.Row(place.y + y) + place.x;
        for (int x = 0; x < width; ++x) row[x] *= 0x01010101u;
    }
    return Placed(page, place, plain.left - reach, plain.top + reach);
}

}  // namespace

float Font::Advance(char32_t character) {
    const auto [found, added] = Now().advances.try_emplace(character, 0.0f);
    if (!added) return found->second;
    TTF_Font* font = Measured();
    int minX = 0, maxX = 0, minY = 0, maxY = 0, advance = 0;
    if (font) TTF_GlyphMetrics32(font, character, &minX, &maxX, &minY, &maxY, &advance);
    return Now().advances[character] = static_cast<float>(advance) / kMeasured;
}

float Font::Ascent() {
    Measured();
    return Now().ascent;
}

float Font::LineHeight() {
    Measured();
    return Now().lineHeight;
}

const Glyph& Font::Get(char32_t character, int pixels, bool bold, int outline) {
    Measured();
    const auto [found, added] = Now().faces[{pixels, bold, outline}].try_emplace(character);
    Glyph& glyph = found->second;
    if (!added) return glyph;
    ++Now().made;
    const float strokes = bold ? static_cast<float>(pixels) * kBold : 0;
    if (!outline) return glyph = Rasterise(Sized(pixels, 0), character, strokes);
    const Glyph& plain = Get(character, pixels, bold);
    constexpr int kNear = 2;  // beyond, tracing the strokes is cheaper
    if (outline <= kNear) return glyph = Grown(plain, outline);
    glyph = Rasterise(Sized(pixels, outline), character, strokes);
    glyph.left = plain.left - (glyph.width - plain.width) / 2;
    glyph.top = plain.top + (glyph.height - plain.height) / 2;
    return glyph;
}

int Font::Generation() { return Now().generation; }

bool Font::Busy() { return Now().made >= kMostAtOnce; }

void Font::Trim() {
    Now().made = 0;
    if (Now().pages.size() > kMostPages) Clear();
}

void Font::Clear() {
    Now().faces.clear();
    Now().pages.clear();
    ++Now().generation;
}

}  // namespace engine
