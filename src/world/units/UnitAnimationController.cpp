#include "world/units/UnitAnimationController.h"

#include "engine/world/Animator.h"
#include "engine/world/Skeleton.h"
#include "framework/Game.h"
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

// Two requests may load the same bundle at once: the one that ends later lets its load go.
template <class T>
engine::Task<engine::Ref<T>> UnitAnimationController::Get(EABType type, std::string name) {
    const std::pair key(type, name);
    if (std::ranges::find(mLoaded, key) == mLoaded.end()) {
        co_await Game::ResourcesMgr().LoadBundleByTypeAsync(type, name);
        if (std::ranges::find(mLoaded, key) == mLoaded.end())
            mLoaded.push_back(key);
        else
            Game::ResourcesMgr().UnLoadBundleByType(type, name);
    }
    co_return engine::Ref<T>(Game::ResourcesMgr().GetAssetByType<T>(type, name));
}

void UnitAnimationController::Reset() {
    ControllerBase::Reset();
    for (const auto& [type, name] : std::exchange(mLoaded, {})) Game::ResourcesMgr().UnLoadBundleByType(type, name);
}

}  // namespace VurHotfixRunTime
