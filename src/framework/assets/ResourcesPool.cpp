#include "framework/assets/ResourcesPool.h"

namespace VurHotfixFramework {

ResourcesPool::ResourcesPool(ResourcesManager& resources)
    : mResMgr(resources), mRootGo(engine::Node::Create("ResourcesPool")) {
    mRootGo->SurviveScenes();
    mRootGo->SetActive(false);
}

engine::Node* ResourcesPool::Spawn(EABType resType, const std::string& goName) {
    const auto pool = mABType2GoPoolDict.find(resType);
    return pool == mABType2GoPoolDict.end() ? nullptr : pool->second.Spawn(goName);
}

void ResourcesPool::Despawn(EABType resType, const std::string& goName, engine::Node* go) {
    auto pool = mABType2GoPoolDict.find(resType);
    if (pool == mABType2GoPoolDict.end()) {
        engine::Node* root = engine::Node::Create(ResourcesManager::NameOf(resType), mRootGo);
        pool = mABType2GoPoolDict.emplace(resType, root).first;
    }
    pool->second.Despawn(goName, go);
}

void ResourcesPool::ClearByType(EABType type) {
    auto pool = mABType2GoPoolDict.extract(type);
    if (!pool) return;
    pool.mapped().Clear([&](const std::string& name, int count) {
        while (count-- > 0) mResMgr.UnLoadBundleByType(type, name);
    });
}

void ResourcesPool::ClearByTypeFlag(int typeFlag) {
    for (int type = 0; type < static_cast<int>(EABType::Max); ++type)
        if (typeFlag & 1 << type) ClearByType(static_cast<EABType>(type));
}

void ResourcesPool::ClearAll() {
    ClearByTypeFlag(-1);
    if (mRootGo) mRootGo->Destroy();
}

}  // namespace VurHotfixFramework
