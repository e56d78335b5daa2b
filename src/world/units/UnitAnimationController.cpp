#include "world/units/UnitAnimationController.h"

#include "engine/world/Animator.h"
#include "engine/world/Skeleton.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

engine::Task<engine::Ref<engine::SkeletonData>> UnitAnimationController::GetSkeletonData(uint32_t unitID) {
    return Get<engine::SkeletonData>(EABType::UnitSkeletonInfo, Unit::GetBundleName(unitID));
}

engine::Task<engine::Ref<engine::SkeletonData>> UnitAnimationController::GetPetSkeletonData(std::string modelName) {
    return Get<engine::SkeletonData>(EABType::UnitSkeletonInfo, std::move(modelName));
}

engine::Task<engine::Ref<engine::AnimationClip>> UnitAnimationController::GetAnimationClipData(
    std::string animationName) {
    return Get<engine::AnimationClip>(EABType::AnimationClip, std::move(animationName));
}

// Loads an asset's bundle once and returns the asset. If two requests load it at the same time, one load is kept.
template <class T>
engine::Task<engine::Ref<T>> UnitAnimationController::Get(EABType type, std::string name) {
    const std::pair<EABType, std::string> key(type, name);
    if (!mLoaded.contains(key)) {
        HeldBundle bundle = co_await HeldBundle::Load(type, name);
        mLoaded.try_emplace(key, std::move(bundle));
    }
    const HeldBundle& held = mLoaded.at(key);
    co_return engine::Ref<T>(held.Asset<T>());
}

void UnitAnimationController::Reset() {
    ControllerBase::Reset();
    mLoaded.clear();
}

}  // namespace VurHotfixRunTime
