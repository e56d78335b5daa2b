#pragma once
#include "engine/Node.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

namespace VurHotfixRunTime {

// On the root of an effect in a window: draws its particles as high as the window, and starts them all at once. What
// stands in a scroll view is cut by its mask.
class UIEffectOrder final : public engine::Copied<UIEffectOrder> {
public:
    void Order(int order);
    void Restart();
    void Stop();

private:
    int mAddOrder = 0;  // what the particles' own orders were raised by
};

}  // namespace VurHotfixRunTime
