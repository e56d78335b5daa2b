#include <numbers>

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/templates/Template.h"
#include "engine/ui/Graphic.h"

namespace engine {

namespace {

// Returns the largest rectangle of this shape that fits into the room.
Rect Fitted(Rect room, Vec2 shape) {
    if (shape.x <= 0 || shape.y <= 0) return room;
    const float scale = std::min(room.width / shape.x, room.height / shape.y);
    const Vec2 size = shape * scale, low = room.Centre() - size * 0.5f;
    return {low.x, low.y, size.x, size.y};
}

Rect Part(Rect whole, Vec2 low, Vec2 high) {
    const Vec2 from = whole.Min() + whole.Size() * low, size = whole.Size() * (high - low);
    return {from.x, from.y, size.x, size.y};
}

// Returns where a sliced picture is cut along one side: its borders keep their size, or share a side that is too short.
std::array<float, 4> Cuts(float start, float size, float low, float high) {
    const float shrink = low + high > size && low + high > 0 ? std::max(size, 0.0f) / (low + high) : 1;
    return {start, start + low * shrink, start + size - high * shrink, start + size};
}

// Draws the part of a quad that lies in the shown range; all of it without a range.
void DrawWithin(DrawList& list, Rect place, Rect texture, Color color, const std::optional<Rect>& shown) {
    const Rect cut = shown ? place.Intersect(*shown) : place;
    if (cut.width <= 0 || cut.height <= 0) return;
    if (cut == place) return list.Quad(place, texture, color);
    const Vec2 unit{texture.width / place.width, texture.height / place.height};
    const float left = cut.x - place.x, above = place.y + place.height - cut.y - cut.height;
    list.Quad(cut, {texture.x + left * unit.x, texture.y + above * unit.y, cut.width * unit.x, cut.height * unit.y},
              color);
}

void DrawSliced(DrawList& list, const Sprite& sprite, Rect place, Rect texture, Color color,
                const std::optional<Rect>& shown) {
    const Vec2 pixel{texture.width / std::max(sprite.area.width, 1.0f),
                     texture.height / std::max(sprite.area.height, 1.0f)};
    const auto x = Cuts(place.x, place.width, sprite.left, sprite.right);
    const auto y = Cuts(place.y, place.height, sprite.bottom, sprite.top);
    const auto u = Cuts(texture.x, texture.width, sprite.left * pixel.x, sprite.right * pixel.x);
    const auto v = Cuts(texture.y, texture.height, sprite.top * pixel.y, sprite.bottom * pixel.y);
    for (size_t row = 0; row < 3; ++row) {
        for (size_t column = 0; column < 3; ++column) {
            const Rect cell{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            const size_t down = 2 - row;
            DrawWithin(list, cell, {u[column], v[down], u[column + 1] - u[column], v[down + 1] - v[down]}, color,
                       shown);
        }
    }
}

void DrawTiled(DrawList& list, const Sprite& sprite, Rect place, Rect texture, Color color) {
    const Vec2 tile{std::max(sprite.area.width, 4.0f), std::max(sprite.area.height, 4.0f)};
    for (float top = place.height; top > 0; top -= tile.y) {
        for (float left = 0; left < place.width; left += tile.x) {
            const Vec2 size{std::min(tile.x, place.width - left), std::min(tile.y, top)};
            list.Quad({place.x + left, place.y + top - size.y, size.x, size.y},
                      Part(texture, {}, {size.x / tile.x, size.y / tile.y}), color);
        }
    }
}

// Returns the part of its rectangle that a bar shows.
Rect Filled(Rect place, float amount, bool upwards, bool fromEnd) {
    const Vec2 from = fromEnd ? Vec2{1 - amount, 1 - amount} : Vec2{}, to = fromEnd ? Vec2{1, 1} : Vec2{amount, amount};
    return upwards ? Part(place, {0, from.y}, {1, to.y}) : Part(place, {from.x, 0}, {to.x, 1});
}

// Returns a point on the edge of the unit square; turns count from the top, clockwise.
Vec2 OnEdge(float turns) {
    const float side = turns * 4 + 0.5f;
    const int edge = static_cast<int>(side) % 4;
    const float angle = (side - std::floor(side) - 0.5f) * std::numbers::pi_v<float> / 2;
    const float along = std::tan(angle) / 2;
    switch (edge) {
        case 0: return {0.5f + along, 1};
        case 1: return {1, 0.5f - along};
        case 2: return {0.5f - along, 0};
        default: return {0, 0.5f + along};
    }
}

void DrawRing(DrawList& list, const Matrix& world, Rect place, Rect texture, Color color, float amount,
              bool backwards) {
    std::vector<DrawVertex> vertices;
    const auto add = [&](Vec2 part) {
        if (backwards) part.x = 1 - part.x;
        const Vec2 at = place.Min() + place.Size() * part;
        vertices.push_back({world.Point(at), texture.Min() + texture.Size() * Vec2{part.x, 1 - part.y}, color});
    };
    add({0.5f, 0.5f});
    add(OnEdge(0));
    for (const float corner : {0.125f, 0.375f, 0.625f, 0.875f})
        if (corner < amount) add(OnEdge(corner));
    add(OnEdge(amount));
    std::vector<uint16_t> indices;
    for (uint16_t index = 1; index + 1u < vertices.size(); ++index)
        indices.insert(indices.end(), {0, index, static_cast<uint16_t>(index + 1)});
    list.Triangles(vertices, indices);
}

}  // namespace

void Image::SetFillAmount(float amount) { mFillAmount = amount > 0 ? std::min(amount, 1.0f) : 0; }

void Image::SetNativeSize() {
    if (sprite && node()->Rect()) node()->Rect()->SetSize(NativeSize());
}

void Image::Draw(DrawList& list) const {
    const RectTransform* rect = node()->Rect();
    if (!rect) return;
    const Sprite* shown = sprite;
    Rect place = rect->LocalRect();
    const Rect texture = shown ? shown->TextureRect() : Rect{0, 0, 1, 1};
    if (shown && preserveAspect) place = Fitted(place, shown->area.Size());
    list.Use(shown ? shown->texture.get() : nullptr, material);
    list.SetPlace(node()->ToWorld());
    if (type == Type::Tiled && shown) return DrawTiled(list, *shown, place, texture, color);
    std::optional<Rect> visible;
    if (type == Type::Filled && mFillAmount < 1) {
        if (mFillAmount <= 0) return;
        if (fill == Fill::Radial)
            return DrawRing(list, node()->ToWorld(), place, texture, color, mFillAmount, fillFromEnd);
        visible = Filled(place, mFillAmount, fill == Fill::Vertical, fillFromEnd);
    }
    if (type != Type::Simple && shown && shown->HasBorders())
        DrawSliced(list, *shown, place, texture, color, visible);
    else
        DrawWithin(list, place, texture, color, visible);
}

void RawImage::Draw(DrawList& list) const {
    if (!node()->Rect()) return;
    list.Use(texture, material);
    list.SetPlace(node()->ToWorld());
    list.Quad(node()->Rect()->LocalRect(), part, color);
}

// ---- Registration for use in templates

void ReadGraphic(const TemplateReader::Fields& fields, Graphic& graphic) {
    ReadLook(fields, graphic);
    fields.Read("raycast", graphic.raycastTarget);
}

static const TemplateReader::Register kImage("Image", [](Node& node, auto& fields, auto& source) {
    auto* image = node.Add<Image>();
    image->sprite = FindAsset<Sprite>(source, fields("sprite"));
    ReadGraphic(fields, *image);
    if (image->sprite && image->sprite->HasBorders()) image->type = Image::Type::Sliced;
    fields.ReadName("type", image->type,
                    {{"simple", Image::Type::Simple},
                     {"sliced", Image::Type::Sliced},
                     {"tiled", Image::Type::Tiled},
                     {"filled", Image::Type::Filled}});
    if (!fields("fill").empty()) image->type = Image::Type::Filled;
    fields.ReadName("fill", image->fill,
                    {{"horizontal", Image::Fill::Horizontal},
                     {"vertical", Image::Fill::Vertical},
                     {"radial", Image::Fill::Radial}});
    fields.Read("fromEnd", image->fillFromEnd);
    fields.Read("preserveAspect", image->preserveAspect);
    float amount = 1;
    fields.Read("amount", amount);
    image->SetFillAmount(amount);
});

static const TemplateReader::Register kRawImage("RawImage", [](Node& node, auto& fields, auto& source) {
    auto* image = node.Add<RawImage>();
    ReadGraphic(fields, *image);
    if (Sprite* sprite = FindAsset<Sprite>(source, fields("sprite"))) {
        image->texture = sprite->texture;
        image->part = sprite->TextureRect();
    }
});

}  // namespace engine
