#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/NearControl.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Stage.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

constexpr float kFingertip = 72;  // canvas units

// How far a place lies from a rectangle: 0 within; none when it is out of a finger's reach.
std::optional<float> Reach(const Rect& rect, Vec2 place) {
    if (rect.width >= kFingertip && rect.height >= kFingertip) return std::nullopt;
    const Vec2 outside{std::max({rect.x - place.x, place.x - rect.x - rect.width, 0.0f}),
                       std::max({rect.y - place.y, place.y - rect.y - rect.height, 0.0f})};
    if (outside.x * 2 > std::max(kFingertip - rect.width, 0.0f)) return std::nullopt;
    if (outside.y * 2 > std::max(kFingertip - rect.height, 0.0f)) return std::nullopt;
    return outside.Length();
}

}  // namespace

Node* NearControl(Vec2 position, Node* hit) {
    const Stage stage;
    const Control* beneath = hit ? hit->GetAbove<Control>() : nullptr;
    const Control* nearest = nullptr;
    const Control* last = nullptr;
    float distance = kFingertip;
    for (auto item = stage.Items().rbegin(); item != stage.Items().rend(); ++item) {
        Node* node = item->drawable->node();
        if (node == hit) break;  // what lies below is covered
        const Control* control = item->catchesPointer ? node->GetAbove<Control>() : nullptr;
        if (!control || std::exchange(last, control) == control || control == beneath) continue;
        const Node* around = control->node();
        if (!around->Rect() || !control->TakesPresses() || !control->Reacts()) continue;
        if (beneath && !around->IsBelow(beneath->node())) continue;
        const Camera* camera = Canvas::CameraOf(around);
        const auto met = camera ? Meet(camera->ScreenRay(position), around->ToWorld()) : std::nullopt;
        const auto reach = met ? Reach(around->Rect()->LocalRect(), met->place) : std::nullopt;
        if (!reach || *reach >= distance) continue;
        if (const auto clip = stage.Clip(*item, camera->GetView()); clip && !clip->Contains(position)) continue;
        nearest = control;
        distance = *reach;
    }
    return nearest ? nearest->node() : nullptr;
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
