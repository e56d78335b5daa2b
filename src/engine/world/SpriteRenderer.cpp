#include "engine/world/SpriteRenderer.h"

#include "engine/Node.h"
#include "engine/Scene.h"
#include "engine/ui/Template.h"

namespace engine {

void SpriteRenderer::Draw(DrawList& list) const {
    const Sprite* shown = sprite;
    if (!shown || !shown->texture || shown->pixelsPerUnit <= 0) return;
    const Vec2 size = shown->area.Size() * (1 / shown->pixelsPerUnit);
    Rect place{-size.x * shown->pivot.x, -size.y * shown->pivot.y, size.x, size.y};
    if (flipX) place = {-place.x, place.y, -place.width, place.height};
    list.Use(shown->texture, material);
    list.SetPlace(node()->ToWorld());
    list.Quad(place, shown->TextureRect(), color);
}

static const TemplateReader::Register kSpriteRenderer("SpriteRenderer", [](Node& node, auto& fields, auto& source) {
    auto* renderer = node.Add<SpriteRenderer>();
    renderer->sprite = FindSprite(fields, source);
    fields.Read("color", renderer->color);
    fields.Read("flipX", renderer->flipX);
    ReadMaterial(fields, renderer->material);
    if (const auto layer = fields("sortingLayer"); !layer.empty())
        renderer->sortingLayer = Layers::SortingNumber(layer);
    fields.Read("sortingOrder", renderer->sortingOrder);
});

}  // namespace engine
