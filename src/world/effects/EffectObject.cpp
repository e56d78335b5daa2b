#include "world/effects/EffectObject.h"

#include "world/effects/EffectRecord.h"

namespace VurHotfixRunTime {

void EffectObject::Init(const std::string& name, float duration, engine::Node* parent, engine::Vec3 position,
                        engine::Quaternion rotation, bool loadResAsync, LoadedHandler loadedHandle) {
    mLoadedHandle = std::move(loadedHandle);
    mResName = name;
    mIsLoadResAsync = loadResAsync;
    Duration = duration;
    if (!mEffectObj) mEffectObj = engine::Node::Create("effectObj");
    mEffectObj->SetParent(parent, false);
    mEffectObj->SetLocalPosition(position);
    mEffectObj->SetLocalRotation(rotation);
    if (parent) mEffectObj->SetLayer(parent->Layer());
    LoadRes();
}

void EffectObject::OnResLoaded() {
    // Makes a new parent if the first one was destroyed with its unit while the asset loaded.
    if (!mEffectObj) mEffectObj = engine::Node::Create("effectObj");
    Instance()->SetParent(mEffectObj, false);
    Instance()->SetLayer(mEffectObj->Layer(), true);
    mEffectRecord = Instance()->GetOrAdd<EffectRecord>();
    if (const auto handle = mLoadedHandle) handle(*this);
}

void EffectObject::Play() {
    if (mEffectRecord) mEffectRecord->Play();
}

void EffectObject::Stop() {
    if (mEffectRecord) mEffectRecord->Stop();
}

void EffectObject::Update(float deltaTime) {
    if (Instance()) Duration -= deltaTime;
}

void EffectObject::OnUnspawn() {
    PoAttachGoBase::OnUnspawn();
    Clear();
}

void EffectObject::OnRelease() {
    PoAttachGoBase::OnRelease();
    Clear();
}

void EffectObject::Clear() {
    mResName.clear();
    if (mEffectObj) mEffectObj->Destroy();
    mEffectObj = nullptr;
    mEffectRecord = nullptr;
    mLoadedHandle = nullptr;
}

}  // namespace VurHotfixRunTime
