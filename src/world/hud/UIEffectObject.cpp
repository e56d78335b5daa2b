#include "world/hud/UIEffectObject.h"

#include "world/hud/EffectRecord.h"

namespace VurHotfixRunTime {

void UIEffectObject::Init(const std::string& name, float duration, engine::Node* parent, bool loadResAsync,
                          LoadedHandler loadedHandle) {
    mResName = name;
    mLoadedHandle = std::move(loadedHandle);
    mIsLoadResAsync = loadResAsync;
    mEffectParent = parent;
    Duration = duration;
    LoadRes();
}

void UIEffectObject::OnResLoaded() {
    Instance()->SetParent(mEffectParent, false);
    if (mEffectParent) Instance()->SetLayer(mEffectParent->Layer(), true);
    mEffectRecord = Instance()->GetOrAdd<EffectRecord>();
    if (const auto handle = mLoadedHandle) handle(*this);
}

void UIEffectObject::Play() {
    if (mEffectRecord) mEffectRecord->Play();
}

void UIEffectObject::Stop() {
    if (mEffectRecord) mEffectRecord->Stop();
}

void UIEffectObject::Update(float deltaTime) {
    if (Instance()) Duration -= deltaTime;
}

void UIEffectObject::OnUnspawn() {
    PoAttachGoBase::OnUnspawn();
    Clear();
}

void UIEffectObject::OnRelease() {
    PoAttachGoBase::OnRelease();
    Clear();
}

void UIEffectObject::Clear() {
    mResName.clear();
    mEffectParent = nullptr;
    mEffectRecord = nullptr;
    mLoadedHandle = nullptr;
}

}  // namespace VurHotfixRunTime
