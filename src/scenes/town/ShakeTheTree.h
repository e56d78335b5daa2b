#pragma once
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// Shows trees that sway in the wind, one on every spot below a node.
class ShakeTheTree {
public:
    void Init(engine::Node* root);
    void Dispose();

private:
    std::vector<engine::Ref<engine::Node>> mTrees;
    HeldBundle mBundle;
};

}  // namespace VurHotfixRunTime
