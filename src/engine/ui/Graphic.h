#pragma once
#include "engine/draw/DrawList.h"
#include "engine/templates/Template.h"
#include "engine/ui/TextLayout.h"

namespace engine {

class Canvas;

// The base of everything that a node of a canvas can show.
class Graphic : public Drawable {
public:
    bool raycastTarget = true;  // catches the pointer
    // Whether the graphic catches the pointer at a place inside its rectangle, in the node's own space.
    virtual bool CatchesAt(Vec2 place) const { return true; }

    Role DrawingRole() const override { return Role::Graphic; }
};

// Reads what all graphics have in templates: color, material, raycast.
void ReadGraphic(const TemplateReader::Fields& fields, Graphic& graphic);

class Image final : public Copied<Image, Graphic> {
public:
    enum class Type : uint8_t { Simple, Sliced, Tiled, Filled };
    enum class Fill : uint8_t { Horizontal, Vertical, Radial };  // Radial: clockwise from the top

    Ref<Sprite> sprite;
    Type type = Type::Simple;
    Fill fill = Fill::Horizontal;
    bool fillFromEnd = false;  // fills from right to left, top to bottom or counter-clockwise
    bool preserveAspect = false;

    float FillAmount() const { return mFillAmount; }
    void SetFillAmount(float amount);  // clamped to 0..1; what is no number counts as 0
    void SetNativeSize();
    Vec2 NativeSize() const override { return sprite ? sprite->area.Size() * (100 / sprite->pixelsPerUnit) : Vec2{}; }
    void Draw(DrawList& list) const override;

private:
    float mFillAmount = 1;
};

class RawImage final : public Copied<RawImage, Graphic> {
public:
    Ref<Texture> texture;
    Rect part{0, 0, 1, 1};
    void Draw(DrawList& list) const override;
};

// Chinese and Latin text with <color=...>, <size=...>, <b> and <link=...> runs, and room for pictures (TextLayout.h).
class Text final : public Copied<Text, Graphic> {
public:
    using Align = TextLayout::Align;

    const std::string& Value() const { return mText; }
    void SetText(std::string text);
    int fontSize = 24;
    bool bold = false;
    Align horizontal = Align::Start, vertical = Align::Middle;
    bool wrap = true;
    bool markup = true;  // if false, tags are shown as text
    float scrolled = 0;  // how far the text is moved to the left inside its rectangle
    bool shrinkToFit = false;
    float lineSpacing = 1;
    std::optional<Color> outline, shadow;

    // The laid-out text, in the node's space. Characters are counted as in the source text, markup included.
    using Character = TextLayout::Character;
    const std::vector<Character>& Characters() const;
    Vec2 PreferredSize() const;                // the size of the text in one line
    float PreferredHeight(float width) const;  // the height of the text when it wraps at this width
    int LineCount() const;
    // Returns what the <link=...> at a place in the node's space says; empty where there is none.
    std::string_view LinkAt(Vec2 place) const { return LaidOut().LinkAt(place); }
    void Draw(DrawList& list) const override;

private:
    const TextLayout& LaidOut() const;
    Vec2 Measured(float width, bool wrapped) const;
    TextStyle Style() const { return {static_cast<float>(fontSize), bold, lineSpacing, markup}; }
    struct Raster;
    std::shared_ptr<const Raster> Rasterised(float pixelsPerUnit) const;

    std::string mText;
    struct Measure {
        TextStyle style;
        float width;
        Vec2 size;
    };
    mutable std::array<std::optional<Measure>, 2> mMeasures;  // the size in one line, and wrapped
    mutable float mSeenAt = 0;                                // pixels per unit when it was last drawn
    mutable std::shared_ptr<const TextLayout> mLayout;
    mutable std::shared_ptr<const Raster> mRaster;
};

}  // namespace engine
