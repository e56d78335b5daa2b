#include "engine/ui/TextLayout.h"

#include <fast_float/fast_float.h>

#include "engine/draw/Font.h"
#include "engine/templates/Palette.h"

namespace engine {

namespace {

// kRoom keeps room for a picture. kJoiner is not shown: PlainWords puts it behind "<", which then begins no tag.
constexpr char32_t kRoom = U'\uFFFC', kJoiner = U'\u2060';
constexpr char32_t kMore = U'…';
constexpr float kSmallest = 18;  // the smallest font size: a phone shows one unit as a tenth of a millimetre
constexpr float kSlack = 0.01f;  // a text laid out in its own preferred width must not wrap

bool Contains(std::u32string_view set, char32_t character) { return set.find(character) != std::u32string_view::npos; }

bool IsSpace(char32_t character) { return character == U' ' || character == U'\u3000' || character == U'\t'; }

// Whether the character never stands first in a line.
bool Closes(char32_t character) { return Contains(U"，。、；：？！）》」』】〕〉…—～·”’％,.;:!?)]}%", character); }

// Whether the character never stands last in a line.
bool Opens(char32_t character) { return Contains(U"（《「『【〔〈“‘([{<", character); }

// Whether the character is a word of its own for line breaks, as Chinese, Japanese and Korean ones are.
bool StandsAlone(char32_t character) {
    return (character >= 0x2E80 && character <= 0xD7FF) || (character >= 0xF900 && character <= 0xFAFF) ||
           (character >= 0xFE30 && character <= 0xFE4F) || (character >= 0xFF00 && character <= 0xFFEF) ||
           character >= 0x1F000 || character == kRoom || Contains(U"…—“”‘’", character);
}

bool MayBreakBetween(char32_t before, char32_t after) {
    if (Closes(after) || Opens(before) || IsSpace(after)) return false;
    return IsSpace(before) || before == U'-' || StandsAlone(before) || StandsAlone(after);
}

struct Tag {
    enum class Kind : uint8_t { Color, Size, Bold, Link } kind;
    bool opens;
    std::optional<Color> color;
    float size = 0;
    std::string_view link = {};
};

std::optional<Tag> ReadTag(std::string_view inner) {
    const bool opens = !inner.starts_with('/');
    if (!opens) inner.remove_prefix(1);
    const size_t equals = inner.find('=');
    const std::string_view name = inner.substr(0, equals);
    std::string_view value = equals == std::string_view::npos ? std::string_view() : inner.substr(equals + 1);
    if (value.size() > 1 && value.front() == '"' && value.back() == '"') value = value.substr(1, value.size() - 2);
    if (!opens && !value.empty()) return std::nullopt;
    if (name == "b" && value.empty()) return Tag{Tag::Kind::Bold, opens, {}};
    if (name == "link" && opens != value.empty()) return Tag{Tag::Kind::Link, opens, {}, 0, value};
    if (name == "color") {
        const auto color = Palette::Find(value);
        if (opens && !color) return std::nullopt;
        return Tag{Tag::Kind::Color, opens, color};
    }
    if (name == "size") {
        float size = 0;
        const auto [end, error] = fast_float::from_chars(value.data(), value.data() + value.size(), size);
        if (opens && (error != std::errc() || end != value.data() + value.size() || size <= 0 || size > 1000))
            return std::nullopt;
        return Tag{Tag::Kind::Size, opens, {}, size};
    }
    return std::nullopt;
}

// The tags that are open at a place of the text, and how letters look there.
class Markup {
public:
    explicit Markup(const TextStyle& style) : mStyle(style) { Apply(); }

    // Takes a tag off the start of the text; false when nothing there is one.
    bool Take(std::string_view& text) {
        const size_t end = mStyle.markup && text[0] == '<' ? text.find('>') : std::string_view::npos;
        if (end == std::string_view::npos) return false;
        const auto tag = ReadTag(text.substr(1, end - 1));
        if (!tag || (!tag->opens && !Close(tag->kind))) return false;
        if (tag->opens) mOpen.push_back(*tag);
        Apply();
        text.remove_prefix(end + 1);
        return true;
    }

    std::optional<Color> color;
    float size = 0;
    bool bold = false;
    std::string_view link;

private:
    // Closes the last open tag of this kind; returns false when none is open.
    bool Close(Tag::Kind kind) {
        const auto opened = std::find_if(mOpen.rbegin(), mOpen.rend(), [kind](auto& tag) { return tag.kind == kind; });
        if (opened == mOpen.rend()) return false;
        mOpen.erase(std::next(opened).base());
        return true;
    }
    void Apply() {
        color.reset();
        size = mStyle.size;
        bold = mStyle.bold;
        link = {};
        for (const Tag& tag : mOpen) {
            if (tag.kind == Tag::Kind::Color) color = tag.color;
            if (tag.kind == Tag::Kind::Size) size = tag.size;
            if (tag.kind == Tag::Kind::Bold) bold = true;
            if (tag.kind == Tag::Kind::Link) link = tag.link;
        }
    }

    const TextStyle& mStyle;
    std::vector<Tag> mOpen;
};

float Offset(TextLayout::Align align, float room) {
    if (align == TextLayout::Align::Start) return 0;
    return align == TextLayout::Align::Middle ? room / 2 : room;
}

}  // namespace

char32_t TakeCharacter(std::string_view& utf8) {
    const auto first = static_cast<uint8_t>(utf8[0]);
    const size_t length = first < 0x80                    ? 1
                          : first >= 0xC2 && first < 0xE0 ? 2
                          : first >= 0xE0 && first < 0xF0 ? 3
                          : first >= 0xF0 && first < 0xF5 ? 4
                                                          : 1;
    char32_t character = length == 1 ? first : first & (0x7F >> length);
    for (size_t index = 1; index < length; ++index) {
        if (index >= utf8.size() || (static_cast<uint8_t>(utf8[index]) & 0xC0) != 0x80) {
            utf8.remove_prefix(1);
            return 0xFFFD;
        }
        character = character << 6 | (static_cast<uint8_t>(utf8[index]) & 0x3F);
    }
    utf8.remove_prefix(length);
    return length == 1 && first >= 0x80 ? 0xFFFD : character;
}

size_t CharacterCount(std::string_view utf8) {
    size_t count = 0;
    for (; !utf8.empty(); ++count) TakeCharacter(utf8);
    return count;
}

std::string PlainWords(std::string_view foreign) {
    std::string plain;
    for (size_t at = 0; at < foreign.size(); ++at) {
        if (foreign.substr(at).starts_with(kPictureRoom)) {
            at += kPictureRoom.size() - 1;
            continue;
        }
        plain += foreign[at];
        if (foreign[at] == '<') plain += "\u2060";
    }
    return plain;
}

TextLayout::TextLayout(const std::string& text, const TextStyle& style, Rect within, Align horizontal, Align vertical,
                       bool wrap, bool cut)
    : mStyle(style), mWithin(within), mHorizontal(horizontal), mVertical(vertical), mWrap(wrap) {
    std::vector<Letter> letters = Read(text);
    std::vector<Line> lines = Break(letters);
    if (cut)
        for (Line& line : lines) CutOff(letters, line);
    Place(letters, lines);
}

// Reads the letters and the markup around them. Also makes an entry for every character of the source, by its place.
std::vector<TextLayout::Letter> TextLayout::Read(std::string_view text) {
    std::vector<Letter> letters;
    letters.reserve(text.size());
    Markup markup(mStyle);
    size_t source = 0;
    while (!text.empty()) {
        if (const std::string_view before = text; markup.Take(text)) {
            source += CharacterCount(before.substr(0, before.size() - text.size()));
            continue;
        }
        const char32_t character = TakeCharacter(text);
        if (character != U'\r' && character != kJoiner) {
            const float advance = character == kRoom ? 1
                                                     : Font::Advance(character == U'\t' ? U' ' : character) +
                                                           (markup.bold ? Font::kBold : 0);
            if (!markup.link.empty() && (mLinks.empty() || mLinks.back() != markup.link))
                mLinks.emplace_back(markup.link);
            const int link = markup.link.empty() ? -1 : static_cast<int>(mLinks.size()) - 1;
            const float width = character == U'\n' ? 0 : advance * markup.size;
            letters.push_back({character, source, markup.size, width, markup.bold, markup.color, link});
        }
        ++source;
    }
    mCharacters.resize(source);
    return letters;
}

std::vector<TextLayout::Line> TextLayout::Break(const std::vector<Letter>& letters) const {
    std::vector<Line> lines;
    const auto add = [&](size_t first, size_t end) {
        Line line{first, end, 0, 0, 0};
        size_t last = end;  // spaces at the line's end do not count
        while (last > first && (IsSpace(letters[last - 1].character) || letters[last - 1].character == U'\n')) --last;
        float size = first == end ? (first > 0 && !letters.empty() ? letters[first - 1].size : mStyle.size) : 0;
        for (size_t index = first; index < end; ++index) {
            if (index < last) line.width += letters[index].width;
            size = std::max(size, letters[index].size);
        }
        line.height = size * Font::LineHeight();
        line.ascent = size * Font::Ascent();
        lines.push_back(line);
    };

    size_t first = 0, lastBreak = 0;
    float width = 0;
    for (size_t index = 0; index < letters.size(); ++index) {
        const Letter& letter = letters[index];
        if (letter.character == U'\n') {
            add(first, index + 1);
            first = lastBreak = index + 1;
            width = 0;
            continue;
        }
        if (index > first && MayBreakBetween(letters[index - 1].character, letter.character)) lastBreak = index;
        width += letter.width;
        if (!mWrap || width <= mWithin.width + kSlack || index == first || IsSpace(letter.character)) continue;
        const size_t end = lastBreak > first ? lastBreak : index;
        add(first, end);
        first = lastBreak = end;
        width = 0;
        for (size_t rest = first; rest <= index; ++rest) width += letters[rest].width;
    }
    if (first < letters.size() || lines.empty() || letters.back().character == U'\n') add(first, letters.size());
    return lines;
}

// Cuts a line that is too long: the last letter that still has room becomes "…".
void TextLayout::CutOff(std::vector<Letter>& letters, Line& line) const {
    if (line.width <= mWithin.width + kSlack) return;
    const auto more = [&](size_t at) { return Font::Advance(kMore) * letters[at].size; };
    line.width = 0;
    size_t last = line.first;
    while (last + 1 < line.end && line.width + letters[last].width + more(last + 1) <= mWithin.width)
        line.width += letters[last++].width;
    letters[last].character = kMore;
    letters[last].width = more(last);
    line.width += letters[last].width;
    line.end = last + 1;
}

void TextLayout::Place(const std::vector<Letter>& letters, const std::vector<Line>& lines) {
    mLineCount = letters.empty() ? 0 : static_cast<int>(lines.size());
    for (size_t index = 0; index < lines.size(); ++index) {
        mSize.x = std::max(mSize.x, lines[index].width);
        mSize.y += lines[index].height * (index + 1 < lines.size() ? mStyle.lineSpacing : 1);
    }
    mVisible.reserve(letters.size());
    float top = mWithin.y + mWithin.height - Offset(mVertical, mWithin.height - mSize.y);
    std::vector<bool> placed(mCharacters.size());
    for (const Line& line : lines) {
        Vec2 pen{mWithin.x + Offset(mHorizontal, mWithin.width - line.width), top - line.ascent};
        for (size_t index = line.first; index < line.end; ++index) {
            const Letter& letter = letters[index];
            mCharacters[letter.source] = {{pen.x, top - line.height}, letter.width, line.height, letter.link};
            placed[letter.source] = true;
            if (letter.character != U'\n' && letter.character != kRoom && !IsSpace(letter.character))
                mVisible.push_back({letter.character, pen, letter.size, letter.bold, letter.color});
            pen.x += letter.width;
        }
        top -= line.height * mStyle.lineSpacing;
    }
    // Gives each character of the markup the place of the next letter, or of the text's end.
    Character next{{mWithin.x, top}, 0, 0};
    if (!letters.empty()) {
        const Character& last = mCharacters[letters.back().source];
        next = {{last.place.x + last.width, last.place.y}, 0, last.lineHeight};
    }
    for (size_t index = mCharacters.size(); index-- > 0;) {
        if (placed[index])
            next = {mCharacters[index].place, 0, mCharacters[index].lineHeight};
        else
            mCharacters[index] = next;
    }
}

std::string_view TextLayout::LinkAt(Vec2 place) const {
    for (const Character& one : mCharacters)
        if (one.link >= 0 && Rect{one.place.x, one.place.y, one.width, one.lineHeight}.Contains(place))
            return mLinks[static_cast<size_t>(one.link)];
    return {};
}

float TextLayout::FittingSize(const std::string& text, TextStyle style, Vec2 room, bool wrap) {
    const auto fits = [&](float size) {
        style.size = size;
        const Vec2 needed = TextLayout(text, style, {0, 0, room.x, room.y}, Align::Start, Align::Start, wrap).Size();
        return needed.x <= room.x + kSlack && needed.y <= room.y + kSlack;
    };
    if (style.size <= kSmallest || fits(style.size)) return style.size;
    auto small = static_cast<int>(kSmallest), large = static_cast<int>(std::ceil(style.size));
    while (large - small > 1) {
        const int middle = (small + large) / 2;
        (fits(static_cast<float>(middle)) ? small : large) = middle;
    }
    return static_cast<float>(small);
}

}  // namespace engine
