#include "world/units/UnitEffectComponent.h"

#include "engine/Time.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

EffectObject* UnitEffectComponent::PlayEffect(const std::string& effectName, float duration, float offsetX,
                                              float offsetY, bool flipX) {
    return mEffects.PlayEffect(effectName, duration, mOwner ? mOwner->EffectNode() : nullptr,
                               {flipX ? -offsetX : offsetX, offsetY, 0},
                               engine::Quaternion::Euler({0, flipX ? 180.0f : 0, 0}));
}

void UnitEffectComponent::Update() { mEffects.Update(engine::Time::Delta()); }

void UnitEffectComponent::Dispose() {
    Component::Dispose();
    mOwner = nullptr;
    mEffects.Release();
}

}  // namespace VurHotfixRunTime
