#pragma once
#include "engine/Math.h"
#include "world/units/PoAttachGoBase.h"

namespace VurHotfixRunTime {

class EffectRecord;

// An effect in the scene. EffectPlayer and UnitEffectComponent update and dispose their effects; code that spawns an
// effect by itself has to call Update and Dispose.
class EffectObject final : public PoAttachGoBase {
public:
    using LoadedHandler = std::function<void(EffectObject&)>;

    // Starts to load the effect. LoadedHandle runs when the asset is there, perhaps before Init returns.
    void Init(const std::string& name, float duration, engine::Node* parent, engine::Vec3 position = {},
              engine::Quaternion rotation = {}, bool loadResAsync = false, LoadedHandler loadedHandle = {});
    void Play();
    void Stop();
    void Update(float deltaTime);
    engine::Node* EffectTrans() const { return mEffectObj; }
    float Duration = 0;  // seconds until the effect ends

    EABType ResType() const override { return EABType::Effect; }
    std::string ResName() const override { return mResName; }
    bool IsLoadResAsync() const override { return mIsLoadResAsync; }
    void OnUnspawn() override;
    void OnRelease() override;

protected:
    void OnResLoaded() override;

private:
    void Clear();
    std::string mResName;
    bool mIsLoadResAsync = false;
    engine::Ref<engine::Node> mEffectObj;  // parent of the asset's copy
    engine::Ref<EffectRecord> mEffectRecord;
    LoadedHandler mLoadedHandle;
};

}  // namespace VurHotfixRunTime
