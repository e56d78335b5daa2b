#pragma once
#include "engine/draw/DrawList.h"

namespace engine {

// A sprite in the world.
class SpriteRenderer final : public Copied<SpriteRenderer, Drawable> {
public:
    Ref<Sprite> sprite;
    Color color;
    bool flipX = false;
    Material material = Material::Default;
    int sortingLayer = 0, sortingOrder = 0;

    void Draw(DrawList& list) const override;
    int SortingLayer() const override { return sortingLayer; }
    int SortingOrder() const override { return sortingOrder; }
};

}  // namespace engine
