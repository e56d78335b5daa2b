#include "world/units/UnitEffectComponent.h"

#include "engine/Time.h"
#include "framework/Game.h"
#include "world/hud/EffectObject.h"
#include "world/units/Facades.h"
#include "world/units/Unit.h"

namespace VurHotfixRunTime {

static const ObjectEventFacadeAttribute<Ticked<UnitEffectComponent, Unit*>> sFacade;

EffectObject* UnitEffectComponent::PlayEffect(const std::string& effectName, float duration, float offsetX,
                                              float offsetY, bool flipX) {
    const auto effect = Game::PoolMgr().GetObjectPool<EffectObject>().Spawn();
    const engine::Vec3 position{flipX ? -offsetX : offsetX, offsetY, 0};
    const auto rotation = engine::Quaternion::Euler({0, flipX ? 180.0f : 0, 0});
    effect->Init(effectName, duration, mOwner ? mOwner->EffectNode() : nullptr, position, rotation);
    effect->Play();
    mEffectList.push_back(effect);
    return effect.get();
}

void UnitEffectComponent::RemoveEffect(EffectObject* effectObject) {
    const auto found = std::ranges::find(mEffectList, effectObject, [](const auto& effect) { return effect.get(); });
    if (found == mEffectList.end()) return;
    const auto effect = *found;
    mEffectList.erase(found);
    effect->Dispose();
}

void UnitEffectComponent::Update() {
    for (size_t index = mEffectList.size(); index-- > 0;) {
        const auto effect = mEffectList[index];
        effect->Update(engine::Time::Delta());
        if (effect->Duration <= 0) RemoveEffect(effect.get());
    }
}

void UnitEffectComponent::Dispose() {
    Component::Dispose();
    mOwner = nullptr;
    for (const auto& effect : std::exchange(mEffectList, {})) effect->Dispose();
}

}  // namespace VurHotfixRunTime
