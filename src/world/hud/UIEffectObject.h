#pragma once
#include "engine/Math.h"
#include "world/units/PoAttachGoBase.h"

namespace VurHotfixRunTime {

class EffectRecord;

// An effect on a window's control, at its middle. Who spawns one ticks it and disposes it.
class UIEffectObject final : public PoAttachGoBase {
public:
    using LoadedHandler = std::function<void(UIEffectObject&)>;

    void Init(const std::string& name, float duration, engine::Node* parent, bool loadResAsync = false,
              LoadedHandler loadedHandle = {});
    void Play();
    void Stop();
    void Update(float deltaTime);
    engine::Node* EffectObj() const { return Instance(); }
    engine::Node* EffectParent() const { return mEffectParent; }
    float Duration = 0;  // seconds left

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
    engine::Ref<engine::Node> mEffectParent;
    engine::Ref<EffectRecord> mEffectRecord;
    LoadedHandler mLoadedHandle;
};

}  // namespace VurHotfixRunTime
