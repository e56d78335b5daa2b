#include "engine/draw/Font.h"

#include <SDL_ttf.h>

#include <set>

#include "engine/Asset.h"
#include "engine/Background.h"
#include "engine/HeldBytes.h"
#include "engine/Log.h"
#include "engine/Pixels.h"

namespace engine {

namespace {

constexpr int kPageSize = 1024, kMostPages = 12;
constexpr int kMostAPicture = 30;  // about how many new characters one frame may add to the pages
constexpr int kNear = 2;           // pixels; Grown makes outlines up to this width, the font library wider ones
constexpr int kMeasured = 200;     // pixels; advances are measured at this large size, where rounding does not matter

struct CloseFont {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
using FontHandle = std::unique_ptr<TTF_Font, CloseFont>;

// The characters of one size and style.
using Face = std::unordered_map<char32_t, Glyph>;

// A character as the font library draws it, before it is made bold.
struct Stroke {
    char32_t character;
    int pixels, outline;
    auto operator<=>(const Stroke&) const = default;
};

struct Drawn {
    std::shared_ptr<SDL_Surface> surface;
    SDL_Rect inked{};
    int left = 0, top = 0;  // where the ink begins, counted from the pen
};

// Draws characters for one thread.
class Pen {
public:
    Drawn Draw(const HeldBytes& file, const Stroke& stroke);

private:
    FontHandle mFont;
    int mPixels = 0, mOutline = 0;
};

// A texture that is filled row by row, each as high as its highest character.
struct Page {
    std::unique_ptr<Texture> texture;
    int x = 0, y = 0, rowHeight = 0;
};

struct State {
    HeldBytes file;
    FontHandle measured;
    Pen pen;
    float ascent = 0.9f, lineHeight = 1.2f;
    std::unordered_map<char32_t, float> advances;
    std::map<std::tuple<int, bool, int>, Face> faces;
    std::vector<Page> pages;
    std::unique_ptr<Texture> nextPage;
    bool isPageComing = false;
    int generation = 0;
    std::map<Stroke, std::optional<Drawn>> drawnAhead;  // characters made in the background; none: not made yet
    bool isWhole = true;                                // the current picture waits for every character
    int placed = 0;                                     // new characters in the current picture
    bool anyPending = false;                            // the current picture lacks characters that are being made
    bool searched = false;
};
State& Now() {
    static State& state = *new State;
    return state;
}

FontHandle Open(const HeldBytes& file, int pixels) {
    static std::mutex opening;  // the font library opens one font at a time
    const std::lock_guard lock(opening);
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

// Opens the first font with Chinese characters, in the places where systems keep fonts.
void OpenFont() {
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
    OpenFont();
    return Now().measured.get();
}

std::unique_ptr<Texture> BlankPage() { return Texture::Blank("characters", kPageSize, kPageSize); }

// Finds room for a character; the margin keeps neighbours out when the character is drawn scaled.
std::pair<Texture*, SDL_Rect> FindRoom(int width, int height) {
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
    Now().pages.push_back({Now().nextPage ? std::move(Now().nextPage) : BlankPage()});
    return FindRoom(width, height);
}

// Copies a character in white, as opaque as the source. Bold strokes reach further to the right.
void CopyCoverage(const Pixels& from, SDL_Rect area, const Pixels& to, SDL_Rect place, float bold) {
    for (int y = 0; y < area.h; ++y) {
        const uint32_t* source = from.Row(area.y + y) + area.x;
        uint32_t* target = to.Row(place.y + y) + place.x;
        std::fill(std::transform(source, source + area.w, target, [](uint32_t pixel) { return pixel >> 24; }),
                  target + place.w, 0u);
        for (int way = 1; way < bold + 1; ++way) {
            const auto part = static_cast<uint32_t>(std::min(bold + 1 - static_cast<float>(way), 1.0f) * 256);
            for (int x = 0; x < std::min(area.w, place.w - way); ++x)
                target[x + way] = std::max(target[x + way], (source[x] >> 24) * part >> 8);
        }
        for (int x = 0; x < place.w; ++x) target[x] *= 0x01010101u;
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

Drawn Pen::Draw(const HeldBytes& file, const Stroke& stroke) {
    Drawn drawn;
    if (!mFont) mFont = Open(file, mPixels = stroke.pixels);
    TTF_Font* font = mFont.get();
    if (!font) return drawn;
    if (std::exchange(mPixels, stroke.pixels) != stroke.pixels) TTF_SetFontSize(font, stroke.pixels);
    if (std::exchange(mOutline, stroke.outline) != stroke.outline) TTF_SetFontOutline(font, stroke.outline);
    drawn.surface = {TTF_RenderGlyph32_Blended(font, stroke.character, {255, 255, 255, 255}), FreeSurface()};
    if (!drawn.surface) return drawn;
    drawn.inked = Inked(Pixels(drawn.surface.get()));
    int minX = 0, maxX = 0, minY = 0, maxY = 0, advance = 0;
    TTF_GlyphMetrics32(font, stroke.character, &minX, &maxX, &minY, &maxY, &advance);
    drawn.left = drawn.inked.x + std::min(minX, 0);
    drawn.top = TTF_FontAscent(font) - drawn.inked.y;
    return drawn;
}

// Returns a new page ahead of need; none while the last page has room.
std::unique_ptr<Texture> PageAhead() {
    State& now = Now();
    const bool hasRoom = !now.pages.empty() && now.pages.back().y < kPageSize * 3 / 4;
    if (hasRoom || now.nextPage || now.isPageComing) return nullptr;
    now.isPageComing = true;
    return BlankPage();
}

// Writes to all pixels once, in the background: memory costs most time when it is first written to.
void Touch(const Pixels& pixels) {
    for (int y = 0; y < pixels.height; ++y) std::fill_n(pixels.Row(y), pixels.width, 0u);
}

// Makes the missing characters of one text in the background, and a new page when one is needed soon.
Task<> MakeInBackground(std::vector<Stroke> strokes) {
    static auto& pen = *new Pen;
    std::unique_ptr<Texture> page = PageAhead();
    const auto making = Background::Run<std::vector<Drawn>>(
        [strokes, file = Now().file, surface = page ? page->Surface() : nullptr] {
            if (surface) Touch(Pixels(surface));
            std::vector<Drawn> all;
            for (const Stroke& stroke : strokes) all.push_back(pen.Draw(file, stroke));
            return all;
        },
        Background::Turn::Next);
    std::vector<Drawn> all = co_await making;
    if (page) {
        Now().nextPage = std::move(page);
        Now().isPageComing = false;
    }
    for (size_t index = 0; index < strokes.size(); ++index) Now().drawnAhead[strokes[index]] = std::move(all[index]);
}

// Takes the character that was made in the background, or else draws it at once.
Drawn Take(const Stroke& stroke) {
    const auto found = Now().drawnAhead.find(stroke);
    if (found == Now().drawnAhead.end() || !found->second)
        return Now().measured ? Now().pen.Draw(Now().file, stroke) : Drawn();
    Drawn drawn = std::move(*found->second);
    Now().drawnAhead.erase(found);
    return drawn;
}

// Returns the glyph that stands at a place of a page; left and top count from the pen.
Glyph Placed(Texture* page, SDL_Rect place, int left, int top) {
    ++Now().placed;
    page->MarkChanged(place.y - 1, place.h + 2);  // includes the character's margin
    constexpr auto kPart = 1.0f / kPageSize;
    const Rect area{static_cast<float>(place.x) * kPart, static_cast<float>(place.y) * kPart,
                    static_cast<float>(place.w) * kPart, static_cast<float>(place.h) * kPart};
    return {page, area, place.w, place.h, left, top};
}

bool FitsPage(int width, int height) { return std::max(width, height) < kPageSize - 2; }

Glyph Rasterise(const Stroke& stroke, float bold) {
    const Drawn drawn = Take(stroke);
    const SDL_Rect& inked = drawn.inked;
    if (inked.w <= 0 || !FitsPage(inked.w, inked.h)) return {};
    const auto [page, place] = FindRoom(inked.w + static_cast<int>(std::ceil(bold)), inked.h);
    CopyCoverage(Pixels(drawn.surface.get()), inked, Pixels(page->Surface()), place, bold);
    return Placed(page, place, drawn.left, drawn.top);
}

// Makes a character's outline: adds reach pixels on all sides, each as opaque as the most opaque pixel within reach.
// This costs a fifteenth of tracing the strokes.
Glyph Grown(const Glyph& plain, int reach) {
    const int width = plain.width + 2 * reach, height = plain.height + 2 * reach;
    if (!plain.page || !FitsPage(width, height)) return plain;
    const auto [page, place] = FindRoom(width, height);
    const Pixels from(plain.page->Surface()), to(page->Surface());
    const int left = static_cast<int>(std::lround(plain.area.x * kPageSize));
    const int top = static_cast<int>(std::lround(plain.area.y * kPageSize));
    const auto add = [&](int right, int down, uint32_t part) {  // draws the character again, moved and fainter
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
    if (character >= 0x4E00 && character <= 0x9FFF) character = U'一';  // all ideographs have the same width
    const auto [found, added] = Now().advances.try_emplace(character, 0.0f);
    if (!added) return found->second;
    TTF_Font* font = Measured();
    int minX = 0, maxX = 0, minY = 0, maxY = 0, advance = 0;
    if (font) TTF_GlyphMetrics32(font, character, &minX, &maxX, &minY, &maxY, &advance);
    return Now().advances[character] = static_cast<float>(advance) / kMeasured;
}

float Font::Ascent() {
    OpenFont();
    return Now().ascent;
}

float Font::LineHeight() {
    OpenFont();
    return Now().lineHeight;
}

const Glyph& Font::Get(const Shape& shape) {
    OpenFont();
    const auto [character, pixels, bold, outline] = shape;
    const auto [found, added] = Now().faces[{pixels, bold, outline}].try_emplace(character);
    Glyph& glyph = found->second;
    if (!added) return glyph;
    const float strokes = bold ? static_cast<float>(pixels) * kBold : 0;
    if (!outline) return glyph = Rasterise({character, pixels, 0}, strokes);
    const Glyph& plain = Get({character, pixels, bold});
    if (outline <= kNear) return glyph = Grown(plain, outline);
    glyph = Rasterise({character, pixels, outline}, strokes);
    glyph.left = plain.left - (glyph.width - plain.width) / 2;
    glyph.top = plain.top + (glyph.height - plain.height) / 2;
    return glyph;
}

bool Font::MakeReady(const std::vector<Shape>& shapes) {
    State& now = Now();
    if (now.isWhole) return true;
    std::set<Stroke> lacking;
    bool areNew = false;
    for (const auto& [character, pixels, bold, outline] : shapes) {
        if (now.faces[{pixels, bold, outline}].contains(character)) continue;
        areNew = true;
        const bool isGrown = outline && outline <= kNear;
        if (isGrown && now.faces[{pixels, bold, 0}].contains(character)) continue;
        const Stroke stroke{character, pixels, outline > kNear ? outline : 0};
        const auto found = now.drawnAhead.find(stroke);
        if (found == now.drawnAhead.end() || !found->second) lacking.insert(stroke);
    }
    if (lacking.empty() && (!areNew || now.placed < kMostAPicture)) return true;
    now.anyPending = true;
    std::erase_if(lacking, [&now](const Stroke& stroke) { return now.drawnAhead.contains(stroke); });
    for (const Stroke& stroke : lacking) now.drawnAhead[stroke] = std::nullopt;
    if (!lacking.empty()) MakeInBackground({lacking.begin(), lacking.end()}).Forget();
    return false;
}

bool Font::AnyPending() { return Now().anyPending; }

int Font::Generation() { return Now().generation; }

// Begins a picture; forgets all characters when there are too many pages.
void Font::BeginPicture(bool isWhole) {
    Now().isWhole = isWhole;
    Now().placed = 0;
    Now().anyPending = false;
    if (Now().pages.size() > kMostPages) Clear();
}

void Font::Clear() {
    Now().faces.clear();
    Now().pages.clear();
    ++Now().generation;
}

}  // namespace engine
