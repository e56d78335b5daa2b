#include "ui/lists/DragCopy.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "ui/framework/PointerListener.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

// The copy that follows the finger. It is no part of its cell, which may be filled and bound again during the drag.
static engine::Ref<engine::Node> sCopy;

void OnDragCopy(engine::Node* cell, engine::Node* above, std::function<void(engine::Node* over)> dropped) {
    auto* touch = DragListener::Get(cell);
    if (!touch) return;
    const engine::Ref<engine::Node> layer = above;
    touch->beginDrag.Set([cell, layer](engine::PointerEvent&) {
        if (!layer) return;
        engine::Node* made = cell->Clone(layer);
        if (auto* rect = made->Rect()) {
            // The size that the cell has now: a layout may have set it.
            const engine::Vec2 size = cell->Rect()->Size();
            rect->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
            rect->SetSize(size);
        }
        made->GetOrAdd<engine::CanvasGroup>()->blocksRaycasts = false;
        sCopy = made;
    });
    touch->drag.Set([](engine::PointerEvent& event) {
        if (sCopy) PlaceAt(sCopy, event.position);
    });
    touch->endDrag.Set([dropped = std::move(dropped)](engine::PointerEvent& event) {
        if (sCopy) sCopy->Destroy();
        if (dropped) dropped(event.over);
    });
}

void OnDragFigure(engine::Node* place, engine::Node* figure, std::function<void(engine::Node* over)> dropped) {
    constexpr float kWaist = 80;  // the finger holds the figure at its waist
    auto* touch = DragListener::Get(place);
    if (!touch) return;
    touch->drag.Set([figure = engine::Ref(figure)](engine::PointerEvent& event) {
        if (!figure) return;
        PlaceAt(figure, event.position);
        figure->SetLocalPosition(figure->LocalPosition() - engine::Vec3{0, kWaist, 0});
    });
    touch->endDrag.Set([figure = engine::Ref(figure), dropped = std::move(dropped)](engine::PointerEvent& event) {
        if (figure) figure->SetLocalPosition({});
        dropped(event.over);
    });
}

}  // namespace VurHotfixRunTime
