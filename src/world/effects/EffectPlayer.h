#pragma once
#include "world/effects/EffectObject.h"

namespace VurHotfixRunTime {

// Plays the effects of one owner, each once it is loaded, until its time is over. The owner calls Update and Release.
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
