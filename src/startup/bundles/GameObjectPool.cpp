#include "startup/bundles/GameObjectPool.h"

engine::Node* GameObjectPool::Spawn(const std::string& name) {
    auto* parked = mName2GoDict.Find(name);
    while (parked && !parked->Empty()) {
        engine::Node* node = parked->Dequeue();
        if (!node) continue;  // other code has destroyed the parked node
        node->SetParent(nullptr, false);
        return node;
    }
    return nullptr;
}

void GameObjectPool::Despawn(const std::string& name, engine::Node* node) {
    if (name.empty() || !node) return;
    mName2GoDict[name].Enqueue(node);
    node->SetParent(mRootGo, false);
}

void GameObjectPool::Clear(const std::function<void(const std::string&, int)>& cleared) {
    const auto parked = std::exchange(mName2GoDict, {});
    for (const auto& [name, nodes] : parked) {
        for (engine::Node* node : nodes)
            if (node) node->Destroy();
        if (cleared) cleared(name, static_cast<int>(nodes.Count()));
    }
    if (mRootGo) mRootGo->Destroy();
}
