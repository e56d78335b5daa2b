#include "framework/objects/ObjectPoolManager.h"

#include "startup/basics/IdGenerater.h"

namespace VurHotfixFramework {

ObjectPoolBase::Object ObjectPoolBase::Spawn2() {
    Object object;
    if (mQueue.empty()) {
        object = mMake();
        object->OnInit();
    } else {
        object = std::move(mQueue.front());
        mQueue.pop_front();
    }
    object->mIsFromPool = true;
    object->mIsDispose = false;
    object->mId = IdGenerater::GenerateId();
    object->OnSpawn();
    return object;
}

void ObjectPoolBase::Unspawn(const Object& object) {
    if (!object || std::ranges::find(mQueue, object) != mQueue.end()) return;
    object->mIsDispose = true;
    object->OnUnspawn();
    mQueue.push_back(object);
}

void ObjectPoolBase::Release() {
    for (const Object& object : std::exchange(mQueue, {})) object->OnRelease();
}

ObjectPoolBase* ObjectPoolManager::GetObjectPoolByType(const std::type_info& type) const {
    const auto pool = mObjectPools.find(type);
    return pool == mObjectPools.end() ? nullptr : pool->second.get();
}

void ObjectDisposer::Dispose() {
    if (IsDispose()) return;
    mIsDispose = true;
    auto* pools = GameModuleManager::GetModule<ObjectPoolManager>();
    if (!IsFromPool() || !pools) return;
    if (auto* pool = pools->GetObjectPoolByType(typeid(*this))) pool->Unspawn(shared_from_this());
}

void ObjectPoolManager::Release() {
    for (const auto& [type, pool] : std::exchange(mObjectPools, {})) pool->Release();
}

}  // namespace VurHotfixFramework
