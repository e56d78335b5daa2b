#include "world/effects/EffectPlayer.h"

#include "framework/Game.h"

namespace VurHotfixRunTime {

EffectObject* EffectPlayer::PlayEffect(const std::string& name, float duration, engine::Node* parent,
                                       engine::Vec3 position, engine::Quaternion rotation, bool loadResAsync,
                                       EffectObject::LoadedHandler loadedHandle) {
    const auto effect = Game::PoolMgr().GetObjectPool<EffectObject>().Spawn();
    mEffectList.push_back(effect);
    effect->Init(name, duration, parent, position, rotation, loadResAsync,
                 [loadedHandle = std::move(loadedHandle)](EffectObject& loaded) {
                     if (loadedHandle) loadedHandle(loaded);
                     loaded.Play();
                 });
    return effect.get();
}

void EffectPlayer::RemoveEffect(EffectObject* effect) {
    const auto found = std::ranges::find(mEffectList, effect, [](const auto& one) { return one.get(); });
    if (found == mEffectList.end()) return;
    const auto removed = *found;
    mEffectList.erase(found);
    removed->Dispose();
}

void EffectPlayer::Update(float deltaTime) {
    for (size_t index = mEffectList.size(); index-- > 0;) {
        const auto effect = mEffectList[index];
        effect->Update(deltaTime);
        if (effect->Duration <= 0) RemoveEffect(effect.get());
    }
}

void EffectPlayer::Release() {
    for (const auto& effect : std::exchange(mEffectList, {})) effect->Dispose();
}

}  // namespace VurHotfixRunTime
