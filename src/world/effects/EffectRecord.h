#pragma once
#include "engine/Node.h"

namespace engine {
class Animator;
class Particles;
}  // namespace engine

namespace VurHotfixRunTime {

// Starts and stops the particles and clips of an effect; a component of the effect's root node.
class EffectRecord final : public engine::Copied<EffectRecord> {
public:
    void Play();  // plays the effect from its start
    void Stop();

private:
    void Init();
    std::vector<engine::Ref<engine::Particles>> Particles;
    std::vector<engine::Ref<engine::Animator>> Animations;
    bool mIsInit = false;
};

}  // namespace VurHotfixRunTime
