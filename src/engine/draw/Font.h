#pragma once
#include "engine/Math.h"

namespace engine {

class Texture;

// One character, rasterised for a size in pixels: where it lies in its page, and where it is drawn, seen from the pen.
struct Glyph {
    Texture* page = nullptr;
    Rect area;                  // 0 to 1 from the page's upper left corner
    int width = 0, height = 0;  // pixels; 0 for a space
    int left = 0, top = 0;      // the glyph's upper left corner, counted from the pen, y up
};

// The game's one typeface. Characters are rasterised when first shown, at the size they have on the screen.
class Font {
public:
    // The values by which Get finds a character's glyph.
    struct Shape {
        char32_t character;
        int pixels;
        bool bold = false;
        int outline = 0;
    };
    // Measures of a font one unit high; kBold is how much wider bold characters are.
    static constexpr float kBold = 0.045f;
    static float Advance(char32_t character);
    static float Ascent();
    static float LineHeight();

    // Returns a glyph that stays valid while the generation does not change.
    static const Glyph& Get(const Shape& shape);
    static int Generation();
    // Whether this frame can draw all these characters. If not, they are made in the background, for a later frame.
    static bool MakeReady(const std::vector<Shape>& shapes);
    // Whether the last frame lacked some characters that are still being made.
    static bool AnyPending();
    // Called before each frame is drawn. With isWhole, drawing waits until every character is made.
    static void BeginPicture(bool isWhole);
    static void Clear();
};

}  // namespace engine
