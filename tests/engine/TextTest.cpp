/*
 * Checks how text is broken into lines, marked up, measured, shrunk and drawn. Some tests build a
 * TextLayout straight from a string, a style and a rectangle and read its visible characters;
 * others put a Text on a node with AddText and look at its characters, its sizes, its vertices or
 * the finished picture. ToUtf8 turns laid-out characters back into strings, so that expectations
 * can be written as plain text.
 */
#include "engine/Format.h"
#include "engine/world/Camera.h"
#include "support/PictureTest.h"

using namespace engine;

namespace {

// Holds for characters up to U+FFFF, which need three bytes at most. For 一, U+4E00, the parts are
// 0xE0 | 4, 0x80 | 0x38 and 0x80 | 0, which gives E4 B8 80.
std::string ToUtf8(char32_t character) {
    const auto byte = [](char32_t value) { return static_cast<char>(value); };
    if (character < 0x80) return {byte(character)};
    if (character < 0x800) return {byte(0xC0 | character >> 6), byte(0x80 | (character & 0x3F))};
    return {byte(0xE0 | character >> 12), byte(0x80 | (character >> 6 & 0x3F)), byte(0x80 | (character & 0x3F))};
}

// Returns the visible characters of each line, in a box that is `width` Chinese characters wide.
std::vector<std::string> Lines(const std::string& text, float width) {
    // A Chinese character is as wide as the font size, so at size 10 a width of 4 makes a box of
    // 40. The height of 1000 leaves room for all lines of the cases.
    const TextLayout layout(text, {.size = 10}, {0, 0, width * 10, 1000}, TextLayout::Align::Start,
                            TextLayout::Align::Start, true);
    std::vector<std::string> lines;
    float height = std::numeric_limits<float>::max();
    for (const auto& drawn : layout.Visible()) {
        // The pen's y falls from line to line, so a lower y opens a new string; the first
        // character is below the starting maximum and opens the first one. An empty line has no
        // visible character and leaves no entry.
        if (drawn.pen.y < height) lines.emplace_back();
        height = drawn.pen.y;
        lines.back() += ToUtf8(drawn.character);
    }
    return lines;
}

class TextTest : public PictureTest {
protected:
    Text* AddText(const std::string& text, Rect place = {0, 0, 200, 100}) {
        auto* made = Add(place)->Add<Text>();
        made->SetText(text);
        return made;
    }
};

}  // namespace

TEST_F(TextTest, BreaksLines) {
    using List = std::vector<std::string>;
    // Spaces are not visible characters, hence "theold". In the second case four characters would
    // fit, but the comma would then open the next line, so 四 moves down with it. With width 0 a
    // line still takes one character.
    const std::tuple<const char*, float, List> cases[]{
        {"一二三四五六", 4, {"一二三四", "五六"}},
        {"一二三四，五", 4, {"一二三", "四，五"}},      // no closing mark at a line's start
        {"一二三「四五」", 4, {"一二三", "「四五」"}},  // no opening mark at a line's end
        {"一二\n\n三", 4, {"一二", "三"}},
        {"the old harbour", 4, {"theold", "harbour"}},
        {"一二 harbour", 4, {"一二", "harbour"}},
        {"Extraordinarily", 3, {"Extrao", "rdinar", "ily"}},  // a word longer than the line
        {"一<color=red>二三</color>四五", 4, {"一二三四", "五"}},
        {"", 4, {}},
        {"一", 0, {"一"}}};
    for (const auto& [text, width, lines] : cases) EXPECT_EQ(Lines(text, width), lines) << text;
}

// Tags may close in another order than they opened: the first </b> ends bold inside the colour, so
// d is red but not bold. The second </b> finds nothing open and shows up as text, like the unknown
// <i>.
TEST_F(TextTest, ReadsMarkup) {
    const TextLayout layout("a<b>b<color=#FF000080>c</b>d</color><size=20>e</size></b><i>", {.size = 10},
                            {0, 0, 500, 100}, TextLayout::Align::Start, TextLayout::Align::Start, true);
    std::string seen;
    for (const auto& drawn : layout.Visible()) {
        seen += ToUtf8(drawn.character);
        if (drawn.bold) seen += "*";
        if (drawn.color) seen += "r";
        if (drawn.size != 10) seen += "+";
    }
    EXPECT_EQ(seen, "ab*c*rdre+</b><i>") << "what closes nothing and what is unknown is text";
}

// The ten entries are 一 at 0, the tag <b> at 1 to 3, 二 at 4, </b> at 5 to 8 and 三 at 9. An index
// into the source therefore also works as an index into Characters.
TEST_F(TextTest, CountsCharactersAsTheSourceDoes) {
    Text* text = AddText("一<b>二</b>三", {0, 0, 200, 100});
    text->fontSize = 10;
    const auto& characters = text->Characters();
    ASSERT_EQ(characters.size(), 10u);
    EXPECT_FLOAT_EQ(characters[1].place.x, characters[4].place.x) << "markup stands where the next character does";
    EXPECT_EQ(characters[1].width, 0);
    EXPECT_GT(characters[9].place.x, characters[4].place.x);
    EXPECT_EQ(CharacterCount("一a😀"), 3u);
    EXPECT_EQ(CharacterCount("\xFF\xE4\xB8"), 3u) << "broken bytes count one each";
}

TEST_F(TextTest, MeasuresAndFits) {
    // Eight characters of size 40 take 320, twice the width of 160, hence two lines.
    Text* text = AddText("一二三四五六七八", {0, 0, 160, 48});
    text->fontSize = 40;
    EXPECT_NEAR(text->PreferredSize().x, 320, 1);
    EXPECT_EQ(text->LineCount(), 2);
    EXPECT_NEAR(text->PreferredHeight(160), 2 * text->PreferredSize().y, 0.01f);
    text->node()->Rect()->SetSize(text->PreferredSize());
    EXPECT_EQ(text->LineCount(), 1) << "a text fits its own preferred size";
    text->node()->Rect()->SetSize({160, 48});
    // Without wrapping, all eight must share 160, which makes each about 20 wide. The lower bound
    // of 19 catches a text that shrinks further than it has to.
    text->shrinkToFit = true;
    text->wrap = false;
    const auto& last = text->Characters().back();
    EXPECT_LE(last.place.x + last.width, 160.1f);
    EXPECT_GT(last.width, 19.0f);
}

TEST_F(TextTest, EndsWhereTheRoomDoesBeforeItIsTooSmallToRead) {
    const std::string text = "一二三四五六七八";
    // Fitting all eight characters into 100 would take a size of 12.5, but shrinking stops at 18.
    // Four characters then use 72 and leave 28 for the ellipsis; a fifth would leave only 10.
    const float size = TextLayout::FittingSize(text, {.size = 22}, {100, 30}, false);
    EXPECT_FLOAT_EQ(size, 18);
    const TextLayout layout(text, {.size = size}, {0, 0, 100, 30}, TextLayout::Align::Start, TextLayout::Align::Start,
                            false, true);
    std::string seen;
    for (const auto& drawn : layout.Visible()) seen += ToUtf8(drawn.character);
    EXPECT_EQ(seen, "一二三四…");
    EXPECT_LE(layout.Size().x, 100);
    // A size that starts below 18 is kept, although 8 * 12 = 96 is more than the 40 available.
    EXPECT_FLOAT_EQ(TextLayout::FittingSize(text, {.size = 12}, {40, 12}, false), 12) << "small on purpose";
}

TEST_F(TextTest, DrawsWhereItIsAligned) {
    Text* text = AddText("■", {50, 20, 100, 60});
    text->fontSize = 40;
    text->color = {1, 0, 0, 1};
    text->vertical = Text::Align::Middle;
    // The box spans x from 50 to 150 and the square is 40 wide, so its centre lies at 70, 100 or
    // 130. All three points are probed each time, which also catches a square in a wrong place.
    const std::pair<Text::Align, int> cases[]{
        {Text::Align::Start, 70}, {Text::Align::Middle, 100}, {Text::Align::End, 130}};
    for (const auto& [align, x] : cases) {
        text->horizontal = align;
        Draw();
        for (const auto& [unused, other] : cases) EXPECT_EQ(At(other, 50) != "#000000", other == x) << x;
    }
}

TEST_F(TextTest, KeepsItsCharactersWhileItGrows) {
    Text* text = AddText("一二");
    const auto areas = [&](float scale) {  // returns the characters' places in the texture that holds them
        text->node()->SetLocalScale({scale, scale, 1});
        DrawList list(Canvas::CameraOf(text->node())->GetView());
        text->Draw(list);
        std::vector<std::pair<float, float>> seen;
        for (const DrawList::Vertex& vertex : list.Vertices()) seen.emplace_back(vertex.u, vertex.v);
        return seen;
    };
    // Each scale up to the first 2 differs from the one before, so the text counts as moving and
    // keeps its places in the texture. Only the second 2 in a row counts as rest, so the order of
    // these calls matters.
    const auto first = areas(0.3f);
    EXPECT_EQ(areas(0.6f), first);
    EXPECT_EQ(areas(1.1f), first);
    EXPECT_EQ(areas(1), first) << "they were made for the size at which it rests";
    EXPECT_EQ(areas(2), first);
    EXPECT_NE(areas(2), first) << "here it rests elsewhere";
}

TEST_F(TextTest, HasRoomForPicturesAndLinksAmongPlainWords) {
    const std::string foreign = PlainWords(Format("<color=red>我</color>{0}", kPictureRoom));
    Text* text = AddText("<color=blue>阿三</color>：" + foreign + "<size=40>" + std::string(kPictureRoom) +
                         "</size><link=item 7>长剑</link>");
    text->fontSize = 10;
    text->node()->Rect()->SetSize({400, 50});
    std::string seen;
    const TextLayout layout(text->Value(), {}, {0, 0, 900, 50}, Text::Align::Start, Text::Align::Start, true);
    for (const auto& drawn : layout.Visible()) seen += ToUtf8(drawn.character);
    EXPECT_EQ(seen, "阿三：<color=red>我</color>长剑");
    const auto& characters = text->Characters();
    // The picture's room is found by its width of 40, as the other characters have size 10. The
    // link begins where the room ends and is 20 wide: 45 lies within it, 20 before it and 65
    // behind it.
    const auto room = std::ranges::find(characters, 40.0f, &Text::Character::width);
    ASSERT_NE(room, characters.end());
    EXPECT_EQ(text->LinkAt(room->place + Vec2{20, 5}), "");
    EXPECT_EQ(text->LinkAt(room->place + Vec2{45, 5}), "item 7");
    EXPECT_EQ(text->LinkAt(room->place + Vec2{65, 5}), "");
}

// Characters without a width are not drawn. Players' messages may hold some, as emoji join their parts with them.
TEST_F(TextTest, ShowsNothingForCharactersWithoutAWidth) {
    const Text* text = AddText("\u200B一\u200D\uFE0F\u00AD");
    DrawList list(Canvas::CameraOf(text->node())->GetView());
    text->Draw(list);
    // Four vertices are one rectangle, that of 一.
    EXPECT_EQ(list.Vertices().size(), 4u);
}

TEST_F(TextTest, SurvivesARectangleWithoutNumbers) {
    Text* text = AddText("一二三");
    text->outline = Color{};
    // Comparisons such as < and > are false for NaN, so a check against this width never holds.
    // Layout and drawing must still come to an end and keep an entry for each character.
    text->node()->Rect()->SetSize({std::numeric_limits<float>::quiet_NaN(), 10});
    Draw();
    EXPECT_EQ(text->Characters().size(), 3u);
}

TEST_F(TextTest, IsSqueezedWithItsNode) {
    Text* text = AddText("一");
    text->fontSize = 80;
    // The character would be about 80 wide and is squeezed to 20, so column 10 is covered and
    // column 40 is not.
    text->node()->SetLocalScale({0.25f, 1, 1});
    Draw();
    Draw();  // draws the text again, at its final size
    const auto isDrawn = [this](int x) {
        // Searches the whole column, as 一 is a thin stroke. The lower right corner serves as the
        // background's colour, so the text must not reach it.
        for (int y = 0; y < kHeight; ++y)
            if (At(x, y) != At(kWidth - 1, kHeight - 1)) return true;
        return false;
    };
    EXPECT_TRUE(isDrawn(10));
    EXPECT_FALSE(isDrawn(40));
}
