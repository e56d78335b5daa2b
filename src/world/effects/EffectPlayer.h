#pragma once
#include "world/effects/EffectObject.h"

namespace VurHotfixRunTime {

// The effects of one owner, who ticks and releases it: each plays as soon as it is loaded, and ends with its time.
class EffectPlayer {
public:
    EffectPlayer() = default;
    EffectPlayer(const EffectPlayer&) = delete;
    EffectPlayer& operator=(const EffectPlayer&) = delete;
    ~EffectPlayer() { Release(); }

    EffectObject* PlayEffect(const std::string& name, float duration, engine::Node* parent, engine::Vec3 position = {},
                             engine::Quaternion rotation = {}, bool loadResAsync = false,
                             EffectObject::LoadedHandler loadedHandle = {});
    void RemoveEffect(EffectObject* effect);
    void Update(float deltaTime);
    void Release();

private:
    std::vector<std::shared_ptr<EffectObject>> mEffectList;
};

}  // namespace VurHotfixRunTime
