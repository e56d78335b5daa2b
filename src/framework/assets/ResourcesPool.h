#pragma once
#include "engine/Node.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/bundles/GameObjectPool.h"

namespace VurHotfixFramework {

// Keeps unused copies of assets for their next use; until then they neither run nor are drawn. Each copy keeps its
// bundle loaded.
class ResourcesPool {
public:
    explicit ResourcesPool(ResourcesManager& resources);

    // Takes out the copy that was put back first under this name, or returns null.
    engine::Node* Spawn(EABType resType, const std::string& goName);
    void Despawn(EABType resType, const std::string& goName, engine::Node* go);
    // Destroys the unused copies of a kind and unloads their bundles.
    void ClearByType(EABType type);
    void ClearByTypeFlag(int typeFlag);  // typeFlag: one bit for each kind
    void ClearAll();

private:
    ResourcesManager& mResMgr;
    engine::Ref<engine::Node> mRootGo;
    std::map<EABType, GameObjectPool> mABType2GoPoolDict;
};

}  // namespace VurHotfixFramework
