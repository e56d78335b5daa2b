#include "engine/world/SpriteRenderer.h"

#include "engine/Node.h"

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

}  // namespace engine
