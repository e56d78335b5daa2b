#pragma once
#include "engine/Node.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

namespace VurHotfixRunTime {

// Stands on the root of an effect in a window: draws its particles in the window's order, and starts them together.
class UIEffectOrder final : public engine::Copied<UIEffectOrder> {
public:
    void Order(int order);
    void CutByMasks(bool cut);  // cuts its particles at the edge of the list around it
    void Restart();
    void Stop();

private:
    int mAddOrder = 0;  // the number added to the particles' own orders
};

}  // namespace VurHotfixRunTime
