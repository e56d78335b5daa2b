#pragma once
#include "engine/Node.h"
#include "startup/basics/Dictionary.h"
#include "startup/basics/EQueue.h"

// Scene nodes that wait for their next use, by name, below a root of their own.
class GameObjectPool {
public:
    explicit GameObjectPool(engine::Node* root) : mRootGo(root) {}

    // Returns the oldest parked node of this name, now at the top of the scene with its local place; none without one.
    engine::Node* Spawn(const std::string& name);
    void Despawn(const std::string& name, engine::Node* node);
    // Destroys every parked node and the root; tells how many nodes of each name there were.
    void Clear(const std::function<void(const std::string& name, int count)>& cleared = {});

private:
    engine::Ref<engine::Node> mRootGo;
    Dictionary<std::string, EQueue<engine::Ref<engine::Node>>> mName2GoDict;
};
