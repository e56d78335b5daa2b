#pragma once
#include "engine/Math.h"

namespace engine {

class Texture;

// One character as rasterised for a size in pixels: where it lies in its page, and where from the pen.
struct Glyph {
    Texture* page = nullptr;
    Rect area;                  // 0 to 1 from the page's upper left corner
    int width = 0, height = 0;  // pixels; none for a space
    int left = 0, top = 0;      // of its upper left corner from the pen, y up
};

// The game's one typeface. Characters are rasterised when first shown, at the size they have on the screen.
class Font {
public:
    // As Get takes it.
    struct Shape {
        char32_t character;
        int pixels;
        bool bold = false;
        int outline = 0;
    };
    // How much wider bold characters are, and all measures: of a font one unit high.
    static constexpr float kBold = 0.045f;
    static float Advance(char32_t character);
    static float Ascent();
    static float LineHeight();

    // Stays valid while the generation does not change.
    static const Glyph& Get(const Shape& shape);
    static int Generation();
    // Whether this picture can have them all. Else they are made beside the frames, for one of the next.
    static bool IsAtHand(const std::vector<Shape>& shapes);
    // Whether the last picture lacked some.
    static bool AreComing();
    // Before each picture. A whole one waits for every character.
    static void BeginPicture(bool isWhole);
    static void Clear();
};

}  // namespace engine
