#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/NearControl.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"

namespace engine {

namespace {

float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }

// Where a ray meets a node's plane, in the node's own space. The node may be flattened to no depth.
std::optional<Vec2> Meet(const Camera::Ray& ray, const Matrix& world) {
    const Vec3 normal = Cross(world.x, world.y);
    const float facing = Dot(normal, ray.direction);
    if (facing == 0) return std::nullopt;
    const Vec3 way = ray.origin + ray.direction * (Dot(normal, world.place - ray.origin) / facing) - world.place;
    const float xx = Dot(world.x, world.x), xy = Dot(world.x, world.y), yy = Dot(world.y, world.y);
    const float area = xx * yy - xy * xy, alongX = Dot(way, world.x), alongY = Dot(way, world.y);
    return Vec2{(alongX * yy - alongY * xy) / area, (alongY * xx - alongX * xy) / area};
}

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
        const auto place = camera ? Meet(camera->ScreenRay(position), around->ToWorld()) : std::nullopt;
        const auto reach = place ? Reach(around->Rect()->LocalRect(), *place) : std::nullopt;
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
        const Camera::Ray ray = (*camera)->ScreenRay(position);
        const View view = (*camera)->GetView();
        for (auto item = stage.Items().rbegin(); item != stage.Items().rend(); ++item) {
            Node* node = item->drawable->node();
            if (!item->catchesPointer || !node->Rect() || !(*camera)->Shows(node->Layer())) continue;
            const auto place = Meet(ray, node->ToWorld());
            if (!place || !node->Rect()->LocalRect().Contains(*place)) continue;
            if (const auto clip = stage.Clip(*item, view); clip && !clip->Contains(position)) continue;
            if (static_cast<const Graphic*>(item->drawable)->CatchesAt(*place)) return node;
        }
    }
    return nullptr;
}

}  // namespace engine
