#pragma once
#include "engine/Object.h"
#include "engine/Task.h"
#include "framework/ControllerBase.h"
#include "framework/assets/HeldBundle.h"

namespace engine {
class AnimationClip;
class SkeletonData;
}  // namespace engine

namespace VurHotfixRunTime {

// Loads the skeletons of units and pets and the clips that move whole figures, each bundle once, and keeps them until
// the controllers are reset. Returns null for what cannot be loaded.
class UnitAnimationController final : public VurHotfixFramework::ControllerBase {
public:
    engine::Task<engine::Ref<engine::SkeletonData>> GetSkeletonData(uint32_t unitID);
    engine::Task<engine::Ref<engine::SkeletonData>> GetPetSkeletonData(std::string modelName);
    engine::Task<engine::Ref<engine::AnimationClip>> GetAnimationClipData(std::string animationName);
    void Reset() override;

private:
    template <class T>
    engine::Task<engine::Ref<T>> Get(EABType type, std::string name);
    std::map<std::pair<EABType, std::string>, HeldBundle> mLoaded;
};

}  // namespace VurHotfixRunTime
