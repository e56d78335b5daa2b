#include "ui/lists/ShortList.h"

#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Layout.h"

namespace VurHotfixRunTime {

namespace {

using engine::Vec2;

constexpr float kRim = 8;  // room around the cells for the frames and marks that reach beyond them

// Returns the view that moves this list, or null.
engine::ScrollView* ViewOf(const engine::Node* list) {
    auto* view = list->Parent() ? list->Parent()->Get<engine::ScrollView>() : nullptr;
    return view && view->Content() == list ? view : nullptr;
}

engine::ScrollView* PutViewAround(engine::Node* list, engine::LayoutGroup& layout, bool upright) {
    engine::RectTransform& rect = *list->Rect();
    engine::Node* around = engine::Node::Create(list->Name() + "View", list->Parent());
    around->SetLayer(list->Layer());
    around->SetSiblingIndex(list->SiblingIndex());
    auto* place = around->Add<engine::RectTransform>();
    place->SetPivot(rect.Pivot());
    place->SetAnchors(rect.AnchorMin(), rect.AnchorMax());
    place->SetOffsets(rect.OffsetMin() - Vec2{kRim, kRim}, rect.OffsetMax() + Vec2{kRim, kRim});
    list->SetParent(around, false);
    rect.SetPivot({0, 1});
    rect.Stretch();
    for (float* side : {&layout.left, &layout.right, &layout.top, &layout.bottom}) *side += kRim;
    auto view = std::make_unique<engine::ScrollView>();
    view->horizontal = !upright;
    view->vertical = upright;
    view->content = list->Name();
    around->Attach(std::move(view));
    // The list catches presses between its cells, not the view, which stays when the list is hidden.
    around->Get<engine::Graphic>()->raycastTarget = false;
    if (!list->Get<engine::Graphic>()) list->Add<engine::TouchArea>();
    return around->Get<engine::ScrollView>();
}

}  // namespace

void ScrollIfTooLong(engine::Node* list, bool fromStart) {
    if (!list) return;
    engine::ScrollView* view = ViewOf(list);
    if (view && fromStart) view->ScrollToTop();
    auto* layout = list->Get<engine::LayoutGroup>();
    if (!layout || layout->fitWidth || layout->fitHeight) return;
    const bool upright = !dynamic_cast<const engine::RowLayout*>(layout);
    const Vec2 missing = layout->Needed() - (view ? view->node() : list)->Rect()->Size();
    const float more = std::max(upright ? missing.y : missing.x, 0.0f);
    if (!view && more < 1) return;
    if (!view) view = PutViewAround(list, *layout, upright);
    const Vec2 hidden = upright ? Vec2{0, more} : Vec2{more, 0};
    if (list->Rect()->SizeDelta() != hidden) {
        list->Rect()->SetSizeDelta(hidden);
        const Vec2 at = view->Position();  // beyond the end when the list has become shorter
        view->SetPosition({std::clamp(at.x, 0.0f, 1.0f), std::clamp(at.y, 0.0f, 1.0f)});
    }
}

void Reveal(engine::Node* cell) {
    engine::Node* list = cell && cell->ActiveSelf() ? cell->Parent() : nullptr;
    engine::ScrollView* view = list ? ViewOf(list) : nullptr;
    if (!view) return;
    engine::RebuildLayout(list);  // a new cell has no place yet
    const engine::Rect room = view->node()->Rect()->LocalRect(), own = cell->Rect()->LocalRect();
    const Vec2 corner = cell->LocalPosition().Flat() + own.Min(), place = list->LocalPosition().Flat();
    const engine::Rect around{corner.x - kRim, corner.y - kRim, own.width + 2 * kRim, own.height + 2 * kRim};
    const engine::Rect wanted = around.Intersect(list->Rect()->LocalRect());
    const Vec2 low = place + wanted.Min(), high = place + wanted.Max();
    const auto way = [](float from, float to, float begin, float end) {
        return std::max(std::min(end - to, 0.0f), begin - from);
    };
    view->StopMoving();
    view->Shift({view->horizontal ? way(low.x, high.x, room.x, room.x + room.width) : 0,
                 view->vertical ? way(low.y, high.y, room.y, room.y + room.height) : 0});
}

}  // namespace VurHotfixRunTime
