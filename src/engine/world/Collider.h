#pragma once
#include "engine/Component.h"
#include "engine/Math.h"

namespace engine {

// A box that rays hit. Disable it to let them through.
class BoxCollider final : public Copied<BoxCollider> {
public:
    Vec2 size{1, 1}, offset;

    void OnEnable() override;
    void OnDisable() override;
};

struct RayHit {
    Node* node;
    Vec3 point;
    float distance;
};

// Returns the boxes that a ray of this length meets on the mask's layers, the nearest first.
std::vector<RayHit> CastRay(const Ray& ray, float length, uint32_t layerMask);

}  // namespace engine
