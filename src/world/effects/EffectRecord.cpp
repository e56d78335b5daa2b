#include "world/effects/EffectRecord.h"

#include "engine/world/Animator.h"
#include "engine/world/Particles.h"

namespace VurHotfixRunTime {

void EffectRecord::Init() {
    mIsInit = true;
    for (auto* particles : node()->GetAllBelow<engine::Particles>()) Particles.emplace_back(particles);
    for (auto* animation : node()->GetAllBelow<engine::Animator>()) Animations.emplace_back(animation);
}

void EffectRecord::Play() {
    if (!mIsInit) Init();
    for (const auto& particles : Particles) {
        if (!particles) continue;
        particles->Clear();
        particles->Play();
    }
    for (const auto& animation : Animations) {
        if (!animation) continue;
        if (!animation->startClip.empty())
            animation->Play(animation->startClip);
        else if (!animation->clips.empty() && animation->clips[0])
            animation->Play(animation->clips[0]->Name());
        animation->Rewind();
    }
}

void EffectRecord::Stop() {
    for (const auto& particles : Particles)
        if (particles) particles->Stop();
    for (const auto& animation : Animations)
        if (animation) animation->Stop();
}

}  // namespace VurHotfixRunTime
