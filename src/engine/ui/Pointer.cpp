#include "engine/ui/Pointer.h"

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/Time.h"
#include "engine/draw/View.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ForgetPress.h"
#include "engine/ui/Takers.h"

namespace engine {

using Kind = PointerEvent::Kind;

void PointerReceiver::OnPointer(PointerEvent& event) {
    const bool begins = event.kind == Kind::Down || event.kind == Kind::Click || event.kind == Kind::BeginDrag;
    if (const auto* control = begins ? node()->Get<Control>() : nullptr; control && !control->Reacts()) return;
    if (allows && !allows(event)) return;
    switch (event.kind) {
        case Kind::Click: return click(event);
        case Kind::Down: return down(event);
        case Kind::Up: return up(event);
        case Kind::Enter: return enter(event);
        case Kind::Exit: return exit(event);
        case Kind::BeginDrag: return beginDrag(event);
        case Kind::Drag: return drag(event);
        case Kind::EndDrag: return endDrag(event);
        case Kind::Drop: return drop(event);
        case Kind::Grab:
        case Kind::Scroll: return;
    }
}

bool PointerReceiver::WantsDrag(Vec2 way) const {
    const auto* view = letsScroll ? node()->GetAbove<ScrollView>() : nullptr;
    return !view || !view->CanMove() || !view->WantsDrag(way);
}

namespace {

constexpr float kDragDistance = 14, kSecondTouch = 30;  // pixels on a screen of 720 lines

float Pixels(float units) { return units * std::max(Screen::size.y / 720, 1.0f); }

// Returns the nearest node that takes drags, or turns of the wheel, and wants those of this direction; else the nearest
// that takes them at all.
Node* MoveTaker(Node* from, Vec2 way, bool (PointerTaker::*takes)() const) {
    Node* wants = NearestTaker(
        from, [way, takes](const PointerTaker& taker) { return (taker.*takes)() && taker.WantsDrag(way); });
    return wants ? wants : NearestTaker(from, takes);
}

// Returns the window around the node, or what else has a canvas of its own.
Node* WindowOf(const Node* node) {
    const auto* canvas = node ? node->GetAbove<Canvas>() : nullptr;
    return canvas ? canvas->node() : nullptr;
}

struct State {
    PointerEvent event;
    Ref<Node> pressed, dragged, over, clicked, pressedOn;
    bool held = false, mayClick = false, isSecondTouch = false;
    double clickedAt = -Pointer::kDoubleTap;
    Vec2 clickedPlace;
    int clicks = 0;
    std::vector<Ref<Node>> entered;  // the nodes under the pointer, from the topmost graphic up to its root

    void Look(Vec2 position) {
        event.delta = position - event.position;
        event.position = position;
        over = HitTest(position);
        Hover();
    }

    // Tells the node's takers of the event. The node stays in memory to the end of the frame, whatever they do to it.
    void Tell(Node* node, Kind kind) {
        if (!node) return;
        event.kind = kind;
        event.pressed = pressed;
        event.dragged = dragged;
        event.over = over;
        std::vector<std::pair<Ref<Component>, PointerTaker*>> takers;
        for (const auto& component : node->Components())
            if (auto* taker = component->Enabled() ? dynamic_cast<PointerTaker*>(component.get()) : nullptr)
                takers.emplace_back(component.get(), taker);
        for (const auto& [component, taker] : takers)
            if (component) RunGuarded(node->Name(), [&, taker = taker] { taker->OnPointer(event); });
    }

    void Hover() {
        const auto left = std::exchange(entered, {});
        for (Node* node = over; node; node = node->Parent()) entered.emplace_back(node);
        const auto now = entered;
        for (const Ref<Node>& node : left)
            if (node && !(over && over->IsBelow(node))) Tell(node, Kind::Exit);
        for (const Ref<Node>& node : now)
            if (node && std::none_of(left.begin(), left.end(), [&](Node* old) { return old == node.get(); }))
                Tell(node, Kind::Enter);
    }

    void Drag() {
        if (!event.dragging) {
            const Vec2 way = event.position - event.pressPosition;
            if (way.Length() < DragDistance()) return;
            dragged = MoveTaker(pressedOn, way, &PointerTaker::TakesDrags);
            if (!dragged) return;
            event.dragging = true;
            mayClick = false;
            if (pressed && pressed.get() != dragged.get()) {  // the press has become another node's drag
                Tell(pressed, Kind::Up);
                pressed = nullptr;
            }
            Tell(dragged, Kind::BeginDrag);
        }
        Tell(dragged, Kind::Drag);
    }

    bool IsSecondTouch() const {
        if (!clicked || clicked.get() == pressed.get() || LastInputReadAt() - clickedAt >= Pointer::kDoubleTap)
            return false;
        return (event.position - clickedPlace).Length() < Pixels(kSecondTouch) &&
               (!clicked->ActiveInHierarchy() || WindowOf(clicked) != WindowOf(pressed));
    }

    bool IsOnPressedNode() const { return pressed && PressTaker(event.position, over) == pressed.get(); }
    bool IsClick() const {
        return mayClick && !event.swallowClick && pressed && pressed->ActiveInHierarchy() && IsOnPressedNode();
    }
};

State& Now() {
    static State& state = *new State;
    return state;
}

}  // namespace

float DragDistance() { return Pixels(kDragDistance); }
double LastInputReadAt() { return Time::UnscaledNow() - Time::UnscaledDelta(); }

void Pointer::Press(Vec2 position) { PressAt(position, true); }

void PressAt(Vec2 position, bool isMeant) {
    State& now = Now();
    if (now.held) Pointer::Release(true);
    now.event.position = position;
    now.event.pressPosition = position;
    now.event.dragging = now.event.swallowClick = false;
    now.event.clickCount = 0;
    now.Look(position);
    now.held = now.mayClick = true;
    now.event.camera = Canvas::CameraOf(now.over);
    now.pressed = PressTaker(position, now.over);
    now.isSecondTouch = !isMeant || now.IsSecondTouch();
    if (now.isSecondTouch) now.pressed = nullptr;
    now.pressedOn = now.over;
    InputField* field = InputField::Current();
    if (field && !(now.over && now.over->IsBelow(field->node()))) RunGuarded("input field", [&] { field->EndEdit(); });
    now.Tell(NearestTaker(now.over, &PointerTaker::TakesDrags), Kind::Grab);
    now.Tell(now.pressed, Kind::Down);
}

bool Pointer::IsSecondTouch() { return Now().held && Now().isSecondTouch; }
bool IsOnPressedNode() {
    const State& now = Now();
    return now.pressed && ((now.over && now.over->IsBelow(now.pressed)) || now.IsOnPressedNode());
}

void Pointer::Move(Vec2 position) {
    State& now = Now();
    if (position == now.event.position) return;
    now.Look(position);
    if (now.held) now.Drag();
}

void Pointer::Release(bool cancelled) {
    State& now = Now();
    if (!std::exchange(now.held, false)) return;
    now.Look(now.event.position);
    if (cancelled) now.over = nullptr;
    const bool hadPress = now.pressed;
    now.Tell(now.pressed, Kind::Up);
    // Looks again at what lies under the finger: a released button is larger than a pressed one.
    if (hadPress && !cancelled && !now.IsClick()) now.over = HitTest(now.event.position);
    if (hadPress && !cancelled && now.IsClick()) {
        const bool again =
            now.clicked.get() == now.pressed.get() && Time::UnscaledNow() - now.clickedAt < Pointer::kDoubleTap;
        now.event.clickCount = now.clicks = again ? now.clicks + 1 : 1;
        now.clicked = now.pressed;
        now.clickedAt = Time::UnscaledNow();
        now.clickedPlace = now.event.position;
        now.Tell(now.pressed, Kind::Click);
    }
    if (now.event.dragging) {
        if (!cancelled) now.Tell(NearestTaker(now.over, &PointerTaker::TakesDrops), Kind::Drop);
        now.Tell(now.dragged, Kind::EndDrag);
    }
    now.event.dragging = false;
    now.pressed = now.dragged = nullptr;
}

void ForgetPress(const Node* node) {
    State& now = Now();
    if (!now.held || !node || !now.pressed || !now.pressed->IsBelow(node)) return;
    now.mayClick = false;
    const auto told = now.event.kind;  // restored below: the event may go on to more nodes
    now.Tell(std::exchange(now.pressed, nullptr), PointerEvent::Kind::Up);
    now.event.kind = told;
}

void Pointer::Scroll(Vec2 steps) {
    State& now = Now();
    now.over = HitTest(now.event.position);
    now.event.delta = steps;
    now.Tell(MoveTaker(now.over, steps, &PointerTaker::TakesScrolls), Kind::Scroll);
}

void Pointer::Leave() {
    State& now = Now();
    now.over = nullptr;
    now.Hover();
}

}  // namespace engine
