#pragma once
#include "framework/objects/Entity.h"
#include "world/effects/EffectPlayer.h"

namespace VurHotfixRunTime {

class Unit;

// Plays effects on a unit, under its effect node, each for its time.
class UnitEffectComponent final : public VurHotfixFramework::Component {
public:
    void Awake(Unit* owner) { mOwner = owner; }
    void Update() override;
    void Dispose() override;

    // Plays an effect; its time in seconds, offsets in world units. RemoveEffect ends it earlier.
    EffectObject* PlayEffect(const std::string& effectName, float duration, float offsetX, float offsetY,
                             bool flipX = false);
    void RemoveEffect(EffectObject* effectObject) { mEffects.RemoveEffect(effectObject); }

private:
    Unit* mOwner = nullptr;
    EffectPlayer mEffects;
};

}  // namespace VurHotfixRunTime
