#pragma once
#include "engine/Node.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/bundles/GameObjectPool.h"

namespace VurHotfixFramework {

// Copies of assets that wait for their next use; meanwhile they neither run nor are drawn. Each keeps the bundle load
// that it was made with.
class ResourcesPool {
public:
    explicit ResourcesPool(ResourcesManager& resources);

    // The copy parked longest under this name, or none.
    engine::Node* Spawn(EABType resType, const std::string& goName);
    void Despawn(EABType resType, const std::string& goName, engine::Node* go);
    // Destroys what is parked and gives the bundles back.
    void ClearByType(EABType type);
    void ClearByTypeFlag(int typeFlag);  // one bit for each kind
    void ClearAll();

private:
    ResourcesManager& mResMgr;
    engine::Ref<engine::Node> mRootGo;
    std::map<EABType, GameObjectPool> mABType2GoPoolDict;
};

}  // namespace VurHotfixFramework
