#pragma once
#include "engine/Node.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

namespace VurHotfixRunTime {

// On the root of an effect: starts and stops all that moves in it.
class EffectRecord final : public engine::Copied<EffectRecord> {
public:
    void Play();  // from the start
    void Stop();

private:
    void Init();
    std::vector<engine::Ref<engine::Particles>> Particles;
    std::vector<engine::Ref<engine::Animator>> Animations;
    bool mIsInit = false;
};

}  // namespace VurHotfixRunTime
