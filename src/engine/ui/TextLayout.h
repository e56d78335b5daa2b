#pragma once
#include "engine/Math.h"

namespace engine {

// Returns the number of characters, not of bytes.
size_t CharacterCount(std::string_view utf8);
// Takes the first character off the text; each byte that is no character counts as one.
char32_t TakeCharacter(std::string_view& utf8);

// Prepares other people's words for a text with tags, so that tags in them are shown as text.
std::string PlainWords(std::string_view foreign);
// Keeps room for a picture, as wide and high as the font size; <size=40> around it makes the room larger. The text's
// Characters tell where the room lies.
inline constexpr std::string_view kPictureRoom = "\uFFFC";

struct TextStyle {
    float size = 24;
    bool bold = false;
    float lineSpacing = 1;
    bool markup = true;  // else tags are text like any other

    bool operator==(const TextStyle&) const = default;
};

// A text broken into lines. Lines break at spaces and around Chinese characters, never before closing or behind opening
// punctuation, and inside a word only when it is longer than a line. <color=...>, <size=...> and <b> change the
// characters up to their end, nested as one likes, and <link=...> says what a touch on them means; any other tag is
// text.
class TextLayout {
public:
    enum class Align : uint8_t { Start, Middle, End };
    // Where a character of the source text lies. Characters of the markup have a place, too.
    struct Character {
        Vec2 place;  // lower left corner
        float width, lineHeight;
        int link = -1;
    };
    struct Drawn {
        char32_t character;
        Vec2 pen;
        float size;
        bool bold;
        std::optional<Color> color;
    };

    // Lays the text out within a rectangle. Without wrapping each line of the source stays one; cut ends it with "…".
    TextLayout(const std::string& text, const TextStyle& style, Rect within, Align horizontal, Align vertical,
               bool wrap, bool cut = false);
    // The largest font size up to the style's with which the text fits, but none that is too small to read.
    static float FittingSize(const std::string& text, TextStyle style, Vec2 room, bool wrap);

    // Keeps the style that was asked for, before the text was shrunk to fit.
    void Remember(const TextStyle& asked, bool shrunk) {
        mAsked = asked;
        mShrunk = shrunk;
    }
    bool Matches(const TextStyle& asked, Rect within, Align horizontal, Align vertical, bool wrap, bool shrunk) const {
        return within == mWithin && asked == mAsked && horizontal == mHorizontal && vertical == mVertical &&
               wrap == mWrap && shrunk == mShrunk;
    }

    const std::vector<Drawn>& Visible() const { return mVisible; }
    const std::vector<Character>& Characters() const { return mCharacters; }
    int LineCount() const { return mLineCount; }
    Vec2 Size() const { return mSize; }
    std::string_view LinkAt(Vec2 place) const;

private:
    struct Letter {
        char32_t character;
        size_t source;
        float size, width;
        bool bold;
        std::optional<Color> color;
        int link;
    };
    struct Line {
        size_t first, end;
        float width, height, ascent;
    };
    std::vector<Letter> Read(std::string_view text);
    std::vector<Line> Break(const std::vector<Letter>& letters) const;
    void CutOff(std::vector<Letter>& letters, Line& line) const;
    void Place(const std::vector<Letter>& letters, const std::vector<Line>& lines);

    TextStyle mStyle, mAsked;
    bool mShrunk = false;
    Rect mWithin;
    Align mHorizontal, mVertical;
    bool mWrap;
    std::vector<Drawn> mVisible;
    std::vector<Character> mCharacters;
    std::vector<std::string> mLinks;
    int mLineCount = 0;
    Vec2 mSize;
};

}  // namespace engine
