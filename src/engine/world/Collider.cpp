#include "engine/world/Collider.h"

#include "engine/Node.h"

namespace engine {

namespace {
std::vector<BoxCollider*>& All() {
    static std::vector<BoxCollider*>& all = *new std::vector<BoxCollider*>;
    return all;
}
}  // namespace

void BoxCollider::OnEnable() { All().push_back(this); }
void BoxCollider::OnDisable() { std::erase(All(), this); }

std::vector<RayHit> CastRay(const Camera::Ray& ray, float length, uint32_t layerMask) {
    std::vector<RayHit> hits;
    for (const BoxCollider* box : All()) {
        if (!(layerMask >> (box->node()->Layer() % 32) & 1)) continue;
        // In the box's own space the ray meets the plane z = 0.
        const Matrix toLocal = box->node()->ToWorld().Inverse();
        const Vec3 origin = toLocal.Point(ray.origin), direction = toLocal.Direction(ray.direction);
        if (direction.z == 0) continue;
        const float distance = -origin.z / direction.z;
        if (distance < 0 || distance > length) continue;
        const Vec2 met = (origin + direction * distance).Flat() - box->offset;
        if (std::abs(met.x) > box->size.x / 2 || std::abs(met.y) > box->size.y / 2) continue;
        hits.push_back({box->node(), ray.origin + ray.direction * distance, distance});
    }
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

}  // namespace engine
