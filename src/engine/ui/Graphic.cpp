#include "engine/ui/Graphic.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"

namespace engine {

int Graphic::SortingLayer() const {
    const auto* canvas = node()->GetAbove<Canvas>();
    return canvas ? canvas->Layer() : 0;
}

int Graphic::SortingOrder() const {
    const auto* canvas = node()->GetAbove<Canvas>();
    return canvas ? canvas->Order() : 0;
}

}  // namespace engine
