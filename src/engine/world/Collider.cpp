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

std::vector<RayHit> CastRay(const Ray& ray, float length, uint32_t layerMask) {
    std::vector<RayHit> hits;
    for (const BoxCollider* box : All()) {
        if (!(layerMask >> (box->node()->Layer() % 32) & 1)) continue;
        const auto found = Meet(ray, box->node()->ToWorld());
        if (!found || found->distance < 0 || found->distance > length) continue;
        const Vec2 met = found->place - box->offset;
        if (std::abs(met.x) > box->size.x / 2 || std::abs(met.y) > box->size.y / 2) continue;
        hits.push_back({box->node(), ray.origin + ray.direction * found->distance, found->distance});
    }
    std::stable_sort(hits.begin(), hits.end(),
                     [](const RayHit& a, const RayHit& b) { return a.distance < b.distance; });
    return hits;
}

}  // namespace engine
