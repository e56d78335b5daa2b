#include "world/units/UnitAnimationComponent.h"

#include "engine/world/Skeleton.h"
#include "startup/log/Logger.h"
#include "world/units/SortOrder.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationController.h"

namespace VurHotfixRunTime {

void UnitAnimationComponent::Awake() {
    const auto* unit = GetParent<Unit>();
    if (!unit) return;
    mFlipX = unit->FlipX();
    mOrder = unit->Order();
    mLoad.Run(LoadAnimationData());
}

engine::Task<> UnitAnimationComponent::LoadAnimationData() {
    auto* unit = GetParent<Unit>();
    const auto data = co_await Game::Get<UnitAnimationController>().GetSkeletonData(unit->PackedID());
    // Holds the skeleton's bundle here as well: the controller releases all bundles when the player comes back after a
    // lost connection.
    mBundle = HeldBundle(EABType::UnitSkeletonInfo, Unit::GetBundleName(unit->PackedID()));
    engine::Node* node = unit->AnimationNode();
    if (!node || !data) {
        Logger::LogErrorFormat("UnitAnimationComponent.LoadAnimationData go -> {0} skeletomDataAsset -> {1}",
                               node ? node->Name() : "", data ? data->Name() : "");
        co_return;
    }
    auto* skeleton = node->Add<engine::Skeleton>();
    skeleton->data = data;
    skeleton->sortingLayer = SortLayer::LayerID_Unit;
    skeleton->sortingOrder = mOrder;
    skeleton->flipX = mFlipX;
    skeleton->Play(mAnimationName, true);
    mAnimation = skeleton;
    mIsLoaded = true;
    if (const auto handle = std::exchange(LoadedHandle, nullptr)) handle(unit);
}

void UnitAnimationComponent::Dispose() {
    Component::Dispose();
    mLoad.Clear();
    LoadedHandle = nullptr;
    if (mAnimation) mAnimation->node()->Remove(mAnimation);
    mBundle.Release();
}

engine::Skeleton* UnitAnimationComponent::Animation() const { return mAnimation; }

void UnitAnimationComponent::PlayAnimation(const std::string& animationName, bool loop, bool scale) {
    mAnimationName = animationName;
    if (!mAnimation) return;
    mAnimation->scaledTime = scale;
    mAnimation->Play(animationName, loop);
}

void UnitAnimationComponent::SetOrder(int order) {
    mOrder = order;
    if (mAnimation) mAnimation->sortingOrder = order;
}

void UnitAnimationComponent::SetFlipX(bool flip) {
    mFlipX = flip;
    if (mAnimation) mAnimation->flipX = flip;
}

void UnitAnimationComponent::SetColor(engine::Color color) {
    if (mAnimation) mAnimation->color = color;
}

void UnitAnimationComponent::MakeGray(bool enable) {
    SetColor(enable ? engine::Color{0.5f, 0.5f, 0.5f, 1} : engine::Color{});
}

}  // namespace VurHotfixRunTime
