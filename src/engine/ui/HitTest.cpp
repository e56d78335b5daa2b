#include "engine/Node.h"
#include "engine/RectTransform.h"
#include "engine/draw/Stage.h"
#include "engine/ui/Graphic.h"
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

}  // namespace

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
