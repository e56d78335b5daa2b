#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/Time.h"
#include "engine/templates/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"

namespace engine {

namespace {

constexpr float kSlowing = 0.135f;  // the part of the speed that is left after a second
constexpr float kSwing = 0.1f;      // about how many seconds the content takes to swing back to its end
constexpr float kWheelStep = 60;    // units for each notch of the wheel

Node* Below(const Node* node, std::string_view name) {
    for (const auto& child : node->Children())
        if (child->Name() == name) return child.get();
    for (const auto& child : node->Children())
        if (Node* found = child->Find(name)) return found;
    return nullptr;
}

// Returns how far the content follows a drag past its end: the further, the harder it moves.
float Rubber(float over, float size) {
    return size <= 0 ? 0 : std::copysign((1 - 1 / (std::abs(over) * 0.55f / size + 1)) * size, over);
}

// Moves the content back towards its end along one axis: changes how far it is beyond the end, and its speed.
void Spring(float& over, float& speed, float seconds) {
    const float pull = 2 / kSwing, part = pull * seconds;
    const float rest = 1 / (1 + part + 0.48f * part * part + 0.235f * part * part * part);
    const float way = (speed + pull * over) * seconds;
    speed = (speed - pull * way) * rest;
    over = (over + way) * rest;
    if (std::abs(over) < 0.5f) over = speed = 0;
}

}  // namespace

Node* ScrollView::Content() const {
    if (Node* named = Below(node(), content)) return named;
    const Node* view = node()->FindChild(viewport);
    return view ? view->Child(0) : nullptr;
}

Node* ScrollView::Viewport() const {
    const Node* inside = Content();
    return inside ? inside->Parent() : nullptr;
}

void ScrollView::OnCreate() {
    Node* inside = Content();
    if (!inside) {
        Node* view = node()->FindChild(viewport);
        std::vector<Node*> rows;
        for (const auto& child : node()->Children())
            if (child.get() != view) rows.push_back(child.get());
        if (!view) {
            view = Node::Create(viewport, node());
            view->Add<RectTransform>()->Stretch();
        }
        inside = Node::Create(content, view);
        auto* rect = inside->Add<RectTransform>();
        rect->SetPivot({0, 1});
        rect->SetAnchors({0, horizontal && !vertical ? 0.0f : 1.0f}, {horizontal ? 0.0f : 1.0f, 1});
        rect->SetOffsets({}, {});
        for (Node* row : rows) row->SetParent(inside, false);
    }
    Node* view = inside->Parent();
    view->GetOrAdd<RectMask>();
    if (!view->Get<Graphic>()) view->Add<TouchArea>();  // so that the gaps between the rows can be dragged
}

void ScrollView::OnDisable() {
    mNow.dragged = false;
    StopMoving();
}

// Returns the content's rectangle, seen from the viewport's lower left corner. A content smaller than the viewport
// counts as large as that, on the side of its pivot.
Rect ScrollView::Place() const {
    const Node* inside = Content();
    if (!inside || !inside->Rect() || !inside->Parent()->Rect()) return {};
    const Vec2 scale = inside->LocalScale().Flat(), pivot = inside->Rect()->Pivot();
    const Rect view = inside->Parent()->Rect()->LocalRect(), own = inside->Rect()->LocalRect();
    const Vec2 low = inside->LocalPosition().Flat() + own.Min() * scale - view.Min(), size = own.Size() * scale;
    const Vec2 spare{std::max(view.width - size.x, 0.0f), std::max(view.height - size.y, 0.0f)};
    const Vec2 start = low - spare * pivot, full = size + spare;
    return {start.x, start.y, full.x, full.y};
}

Vec2 ScrollView::Overshoot() const {
    const Rect place = Place();
    const Node* view = Viewport();
    if (!view || !view->Rect()) return {};
    const Vec2 size = view->Rect()->Size();
    const auto past = [](float start, float length, float room) {
        return start > 0 ? start : std::min(start + length - room, 0.0f);
    };
    return {horizontal ? past(place.x, place.width, size.x) : 0, vertical ? past(place.y, place.height, size.y) : 0};
}

bool ScrollView::CanMove() const {
    const Node* view = Viewport();
    if (!ActiveAndEnabled() || !view || !view->Rect()) return false;
    const Rect place = Place();
    const Vec2 size = view->Rect()->Size();
    return (horizontal && place.width > size.x + 0.5f) || (vertical && place.height > size.y + 0.5f);
}

Vec2 ScrollView::Position() const {
    const Node* view = Viewport();
    if (!view || !view->Rect()) return {0, 1};
    const Rect place = Place();
    const Vec2 room = place.Size() - view->Rect()->Size();
    return {room.x > 0.01f ? -place.x / room.x : 0, room.y > 0.01f ? -place.y / room.y : 1};
}

void ScrollView::SetPosition(Vec2 position) {
    const Node* view = Viewport();
    if (!view || !view->Rect()) return;
    const Rect place = Place();
    const Vec2 room = place.Size() - view->Rect()->Size();
    StopMoving();
    Shift({horizontal ? -position.x * room.x - place.x : 0, vertical ? -position.y * room.y - place.y : 0});
}

void ScrollView::Shift(Vec2 way) {
    Node* inside = Content();
    if (!inside || !inside->Rect() || way == Vec2{}) return;
    inside->Rect()->SetAnchoredPosition(inside->Rect()->AnchoredPosition() + way);
    mNow.grabbed += way;
    mNow.before += way;
}

bool ScrollView::TakesDrags() const { return CanMove(); }

bool ScrollView::WantsDrag(Vec2 way) const { return std::abs(way.y) >= std::abs(way.x) ? vertical : horizontal; }

void ScrollView::OnPointer(PointerEvent& event) {
    using Kind = PointerEvent::Kind;
    const Node* inside = Content();
    if (!inside || !inside->Rect()) return;
    switch (event.kind) {
        case Kind::Grab: return StopMoving();
        case Kind::Scroll: return Turn(event.delta);
        case Kind::Drag: return DragTo(event);
        case Kind::EndDrag:
            if (inside->Rect()->AnchoredPosition() != mNow.before)
                LateUpdate();  // the finger moved and left in one frame
            mNow.dragged = false;
            return;
        case Kind::BeginDrag:
            if (const auto at = Canvas::ScreenToLocal(inside->Parent(), event.pressPosition, event.camera)) {
                mNow.dragged = true;
                mNow.before = inside->Rect()->AnchoredPosition();
                mNow.grabbed = mNow.before - *at;
            }
            return;
        default: return;
    }
}

void ScrollView::DragTo(const PointerEvent& event) {
    Node* inside = Content();
    const auto at = Canvas::ScreenToLocal(inside->Parent(), event.position, event.camera);
    if (!at || !mNow.dragged) return;
    RectTransform& rect = *inside->Rect();
    Vec2 target = *at + mNow.grabbed;
    if (!horizontal) target.x = rect.AnchoredPosition().x;
    if (!vertical) target.y = rect.AnchoredPosition().y;
    rect.SetAnchoredPosition(target);
    const Vec2 over = Overshoot(), size = inside->Parent()->Rect()->Size();
    const Vec2 swing = snapBack ? Vec2{Rubber(over.x, size.x), Rubber(over.y, size.y)} : Vec2{};
    rect.SetAnchoredPosition(target - over + swing);
}

void ScrollView::Turn(Vec2 steps) {
    StopMoving();
    const float along = vertical ? steps.x : steps.x + steps.y;
    Shift({horizontal ? along * kWheelStep : 0, vertical ? -steps.y * kWheelStep : 0});
    Shift(Overshoot() * -1);
}

void ScrollView::Glide(float seconds) {
    Vec2 over = Overshoot();
    const Vec2 before = over;
    const auto move = [seconds](float& out, float& speed) {
        if (out != 0) return Spring(out, speed, seconds);
        speed *= std::pow(kSlowing, seconds);
        if (std::abs(speed) < 1) speed = 0;
        out += speed * seconds;
    };
    if (horizontal) move(over.x, mNow.speed.x);
    if (vertical) move(over.y, mNow.speed.y);
    Shift(over - before);
    if (!snapBack) Shift(Overshoot() * -1);
}

void ScrollView::LateUpdate() {
    const Node* inside = Content();
    const float seconds = Time::UnscaledDelta();
    if (!inside || !inside->Rect() || seconds <= 0) return;
    if (mNow.dragged) {
        const Vec2 now = inside->Rect()->AnchoredPosition();
        mNow.speed = Lerp(mNow.speed, (now - mNow.before) * (1 / seconds), std::min(seconds * 10, 1.0f));
        mNow.before = now;
    } else {
        Glide(seconds);
    }
    if (const Vec2 position = Position(); position != mNow.told) {
        mNow.told = position;
        onScroll(position);
    }
}

// ---- Registration for use in templates

static const TemplateReader::Register kScroll("ScrollView", [](Node& node, auto& fields, auto&) {
    auto* view = node.Add<ScrollView>();
    fields.Read("horizontal", view->horizontal);
    view->vertical = !view->horizontal;
    fields.Read("vertical", view->vertical);
    fields.Read("snapBack", view->snapBack);
    fields.Read("content", view->content);
    fields.Read("viewport", view->viewport);
});

}  // namespace engine
