#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Takers.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

constexpr float kFingertip = 72;  // canvas units that a fingertip covers

// How many units of its canvas one unit of the node measures.
float UnitOf(const Node* node) {
    auto* canvas = node->GetAbove<Canvas>();
    const float whole = canvas ? canvas->RootCanvas()->node()->ToWorld().x.Length() : 0;
    return whole > 0 ? node->ToWorld().x.Length() / whole : 1;
}

// How far a place in the node's space lies from its rectangle: 0 within; none when it is out of a finger's reach.
std::optional<float> DistanceFrom(const Node* node, Vec2 place) {
    const float unit = UnitOf(node);
    const Rect own = node->Rect()->LocalRect(), rect{own.x * unit, own.y * unit, own.width * unit, own.height * unit};
    place = place * unit;
    if (rect.width <= 0 || rect.height <= 0) return std::nullopt;
    if (rect.width >= kFingertip && rect.height >= kFingertip) return std::nullopt;
    const Vec2 outside{std::max({rect.x - place.x, place.x - rect.x - rect.width, 0.0f}),
                       std::max({rect.y - place.y, place.y - rect.y - rect.height, 0.0f})};
    if (outside.x * 2 > std::max(kFingertip - rect.width, 0.0f)) return std::nullopt;
    if (outside.y * 2 > std::max(kFingertip - rect.height, 0.0f)) return std::nullopt;
    return outside.Length();
}

// Whether the ground's rectangle holds the whole node, wherever the two stand in the scene.
bool Covers(const Node* ground, const Node* node) {
    const Rect rect = node->Rect()->LocalRect(), under = ground->Rect() ? ground->Rect()->LocalRect() : Rect{};
    const auto holds = [&](Vec2 corner) {
        return under.Contains(ground->PointToLocal(node->PointToWorld(corner)).Flat());
    };
    return holds(rect.Min()) && holds(rect.Max());
}

// Finds the nearest node in a finger's reach that takes the press; none if the hit node takes it itself. Controls are
// preferred to other nodes. If no graphic was hit, only controls count: other presses belong to the world.
Node* NearTaker(Vec2 position, Node* hit, const Node* beneath) {
    const Stage stage;
    const Takes takes = &PointerTaker::TakesPresses;
    Node *nearest = nullptr, *last = nullptr;
    float distance = kFingertip * 2;
    for (auto item = stage.Items().rbegin(); item != stage.Items().rend(); ++item) {
        Node* node = item->drawable->node();
        if (node == hit) break;  // nodes below the hit one are covered
        Node* taker = item->catchesPointer ? NearestTaker(node, takes) : nullptr;
        if (!taker || std::exchange(last, taker) == taker || taker == beneath || !taker->Rect()) continue;
        const auto* control = taker->Get<Control>();
        if (control ? !control->Reacts() : !hit) continue;
        const Camera* camera = Canvas::CameraOf(taker);
        const auto met = camera ? Meet(camera->ScreenRay(position), taker->ToWorld()) : std::nullopt;
        const auto reach = met ? DistanceFrom(taker, met->place) : std::nullopt;
        const float away = reach.value_or(kFingertip) + (control ? 0 : kFingertip);
        if (!reach || away >= distance) continue;
        if (beneath && !taker->IsBelow(beneath) && (beneath->Get<Control>() || !Covers(beneath, taker))) continue;
        if (const auto clip = stage.Clip(*item, camera->GetView()); clip && !clip->Contains(position)) continue;
        nearest = taker;
        distance = away;
    }
    return nearest;
}

}  // namespace

Node* NearestTaker(Node* from, const Takes& takes) {
    for (Node* node = from; node; node = node->Parent())
        for (const auto& component : node->Components()) {
            const auto* taker = component->Enabled() ? dynamic_cast<const PointerTaker*>(component.get()) : nullptr;
            if (taker && takes(*taker)) return node;
        }
    return nullptr;
}

Node* PressTaker(Vec2 position, Node* hit) {
    Node* beneath = NearestTaker(hit, &PointerTaker::TakesPresses);
    Node* near = NearTaker(position, hit, beneath);
    return near ? near : beneath;
}

Node* HitTest(Vec2 position) {
    const Stage stage;
    const std::vector<Camera*> cameras = Camera::All();
    for (auto camera = cameras.rbegin(); camera != cameras.rend(); ++camera) {
        const Ray ray = (*camera)->ScreenRay(position);
        const View view = (*camera)->GetView();
        for (auto item = stage.Items().rbegin(); item != stage.Items().rend(); ++item) {
            Node* node = item->drawable->node();
            if (!item->catchesPointer || !node->Rect() || !(*camera)->Shows(node->Layer())) continue;
            const auto met = Meet(ray, node->ToWorld());
            if (!met || !node->Rect()->LocalRect().Contains(met->place)) continue;
            if (const auto clip = stage.Clip(*item, view); clip && !clip->Contains(position)) continue;
            if (static_cast<const Graphic*>(item->drawable)->CatchesAt(met->place)) return node;
        }
    }
    return nullptr;
}

}  // namespace engine
