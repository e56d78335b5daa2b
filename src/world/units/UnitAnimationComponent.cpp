#include "world/units/UnitAnimationComponent.h"

#include "engine/world/Skeleton.h"
#include "framework/Game.h"
#include "framework/ResourcesManager.h"
#include "startup/Logger.h"
#include "world/units/Facades.h"
#include "world/units/SortOrder.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationController.h"

namespace VurHotfixRunTime {

static const ObjectEventFacadeAttribute<Woken<UnitAnimationComponent>> sFacade;

void UnitAnimationComponent::Awake() {
    auto* unit = GetParent<Unit>();
    if (!unit) return;
    mAnimationName = "idle_atk";
    mFlipX = unit->FlipX();
    mOrder = unit->Order();
    const auto self = std::static_pointer_cast<UnitAnimationComponent>(shared_from_this());
    LoadAnimationData(self, Id(), unit->PackedID(), unit->AnimationNode()).Forget();
}

// Its number changes when the component was disposed and serves another unit meanwhile.
engine::Task<> UnitAnimationComponent::LoadAnimationData(std::shared_ptr<UnitAnimationComponent> component,
                                                         int64_t life, uint32_t unitID,
                                                         engine::Ref<engine::Node> node) {
    const auto data = co_await Game::Get<UnitAnimationController>().GetSkeletonData(unitID);
    if (component->IsDispose() || component->Id() != life) co_return;
    if (!node || !data) {
        Logger::LogErrorFormat("UnitAnimationComponent.LoadAnimationData go -> {0} skeletomDataAsset -> {1}",
                               node ? node->Name() : "", data ? data->Name() : "");
        co_return;
    }
    // A load of its own, since the controller lets go of everything when the player comes back after a lost connection.
    component->mBundle = Unit::GetBundleName(unitID);
    Game::ResourcesMgr().LoadBundleByType(EABType::UnitSkeletonInfo, component->mBundle);

    auto* unit = component->GetParent<Unit>();
    auto* skeleton = node->Add<engine::Skeleton>();
    skeleton->data = data;
    skeleton->sortingLayer = unit->IsUiUnit() ? SortLayer::LayerID_Default : SortLayer::LayerID_Unit;
    skeleton->sortingOrder = component->mOrder;
    skeleton->flipX = component->mFlipX;
    skeleton->Play(component->mAnimationName, true);
    component->mAnimation = skeleton;
    component->mIsLoaded = true;
    if (const auto handle = std::exchange(component->LoadedHandle, nullptr)) handle(unit);
}

void UnitAnimationComponent::Dispose() {
    Component::Dispose();
    mOrder = 0;
    mIsLoaded = false;
    LoadedHandle = nullptr;
    if (mAnimation) mAnimation->node()->Remove(mAnimation);
    mAnimation = nullptr;
    if (!mBundle.empty())
        Game::ResourcesMgr().UnLoadBundleByType(EABType::UnitSkeletonInfo, std::exchange(mBundle, {}));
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
