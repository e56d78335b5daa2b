#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/draw/Font.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Layout.h"

namespace engine {

// A layout's characters in their order, as rasterised for one size on the screen.
struct Text::Raster {
    std::shared_ptr<const TextLayout> layout;
    float pixelsPerUnit;
    int generation;
    bool outlined;
    std::vector<Glyph> plain, outlines;
};

namespace {

// Returns the pixels per unit that a text will have once the windows around it have grown to full size.
float AtRest(const Node* text, float pixelsPerUnit) {
    auto* canvas = text->GetAbove<Canvas>();
    if (!canvas) return pixelsPerUnit;
    float grown = 1;
    for (const Node *at = text, *root = canvas->RootCanvas()->node(); at != root; at = at->Parent())
        grown *= at->LocalScale().y;
    return grown > 0 ? pixelsPerUnit / grown : pixelsPerUnit;
}

}  // namespace

void Text::SetText(std::string text) {
    if (text == mText) return;
    mText = std::move(text);
    mLayout = nullptr;
    mMeasures = {};
    if (node() && node()->Get<FitText>()) LayoutChanged(node());
}

const TextLayout& Text::LaidOut() const {
    Rect within = node()->Rect() ? node()->Rect()->LocalRect() : Rect{};
    within.x -= scrolled;
    const TextStyle style = Style();
    if (mLayout && mLayout->Matches(style, within, horizontal, vertical, wrap, shrinkToFit)) return *mLayout;
    TextStyle fitted = style;
    if (shrinkToFit) fitted.size = TextLayout::FittingSize(mText, style, within.Size(), wrap);
    auto layout = std::make_shared<TextLayout>(mText, fitted, within, horizontal, vertical, wrap, shrinkToFit && !wrap);
    layout->Remember(style, shrinkToFit);
    mLayout = std::move(layout);
    return *mLayout;
}

const std::vector<Text::Character>& Text::Characters() const { return LaidOut().Characters(); }
int Text::LineCount() const { return LaidOut().LineCount(); }

Vec2 Text::PreferredSize() const { return Measured(0, false); }
float Text::PreferredHeight(float width) const { return Measured(width, true).y; }

Vec2 Text::Measured(float width, bool wrapped) const {
    std::optional<Measure>& known = mMeasures[wrapped];
    if (const TextStyle style = Style(); !known || known->style != style || known->width != width) {
        const TextLayout layout(mText, style, {0, 0, width, 0}, Align::Start, Align::Start, wrapped);
        known = {style, width, layout.Size()};
    }
    return known->size;
}

// Returns the characters to draw. While the text grows or shrinks, or new characters are made in the background (a
// frame or two), these are the old ones: none at first.
std::shared_ptr<const Text::Raster> Text::Rasterised(float pixelsPerUnit) const {
    const TextLayout& layout = LaidOut();
    const bool rests = std::exchange(mSeenAt, pixelsPerUnit) == pixelsPerUnit;
    if (mRaster && (mRaster->generation != Font::Generation() || mRaster->outlined != outline.has_value()))
        mRaster = nullptr;
    if (mRaster && mRaster->layout == mLayout && (!rests || mRaster->pixelsPerUnit == pixelsPerUnit)) return mRaster;
    if (!rests) pixelsPerUnit = AtRest(node(), pixelsPerUnit);
    std::vector<Font::Shape> plain, outlines;
    for (const TextLayout::Drawn& drawn : layout.Visible()) {
        const int pixels = static_cast<int>(std::lround(std::clamp(drawn.size * pixelsPerUnit, 1.0f, 400.0f)));
        plain.push_back({drawn.character, pixels, drawn.bold});
        if (outline) outlines.push_back({drawn.character, pixels, drawn.bold, std::max(pixels / 16, 1)});
    }
    if (!Font::MakeReady(plain) || !Font::MakeReady(outlines)) return mRaster;
    auto raster =
        std::make_shared<Raster>(Raster{mLayout, pixelsPerUnit, Font::Generation(), outline.has_value(), {}, {}});
    for (const Font::Shape& shape : plain) raster->plain.push_back(Font::Get(shape));
    for (const Font::Shape& shape : outlines) raster->outlines.push_back(Font::Get(shape));
    return mRaster = std::move(raster);
}

void Text::Draw(DrawList& list) const {
    if (mText.empty()) return;
    list.SetPlace(node()->ToWorld());
    const float pixelsPerUnit = list.PixelsPerUnit();
    if (!(pixelsPerUnit > 0 && pixelsPerUnit < 1000)) return;
    const std::shared_ptr<const Raster> raster = Rasterised(pixelsPerUnit);
    if (!raster) return;
    const std::vector<TextLayout::Drawn>& drawn = raster->layout->Visible();
    const float grown = pixelsPerUnit / raster->pixelsPerUnit;
    list.Use(nullptr, material);
    if (shadow) {
        const float away = std::max(1 / pixelsPerUnit, static_cast<float>(fontSize) / 14);
        const auto& shapes = outline ? raster->outlines : raster->plain;
        for (size_t index = 0; index < drawn.size(); ++index)
            list.Character(drawn[index].pen + Vec2{away, -away}, shapes[index], shadow->WithAlpha(shadow->a * color.a),
                           grown);
    }
    if (outline) {
        for (size_t index = 0; index < drawn.size(); ++index)
            list.Character(drawn[index].pen, raster->outlines[index], outline->WithAlpha(outline->a * color.a), grown);
    }
    for (size_t index = 0; index < drawn.size(); ++index) {
        const Color own = drawn[index].color ? drawn[index].color->WithAlpha(drawn[index].color->a * color.a) : color;
        list.Character(drawn[index].pen, raster->plain[index], own, grown);
    }
}

// ---- Registration for use in templates

static const TemplateReader::Register kText("Text", [](Node& node, auto& fields, auto&) {
    auto* text = node.Add<Text>();
    text->raycastTarget = false;  // touches go to what lies below the text
    ReadGraphic(fields, *text);
    text->SetText(std::string(fields("text")));
    fields.Read("fontSize", text->fontSize);
    fields.Read("bold", text->bold);
    fields.Read("wrap", text->wrap);
    fields.Read("shrink", text->shrinkToFit);
    fields.Read("lineSpacing", text->lineSpacing);
    fields.Read("outline", text->outline);
    fields.Read("shadow", text->shadow);
    for (const std::string_view word : SplitWords(fields("align"))) {
        if (word == "left")
            text->horizontal = Text::Align::Start;
        else if (word == "center")
            text->horizontal = Text::Align::Middle;
        else if (word == "right")
            text->horizontal = Text::Align::End;
        else if (word == "top")
            text->vertical = Text::Align::Start;
        else if (word == "middle")
            text->vertical = Text::Align::Middle;
        else if (word == "bottom")
            text->vertical = Text::Align::End;
        else
            throw std::runtime_error("no way to align: " + std::string(word));
    }
});

}  // namespace engine
