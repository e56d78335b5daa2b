#pragma once
#include "engine/draw/DrawList.h"

namespace engine {

// Shows a sprite in the world.
class SpriteRenderer final : public Copied<SpriteRenderer, Drawable> {
public:
    Ref<Sprite> sprite;
    bool flipX = false;

    void Draw(DrawList& list) const override;
};

}  // namespace engine
