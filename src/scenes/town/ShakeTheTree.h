#pragma once
#include "framework/assets/HeldBundle.h"

namespace VurHotfixRunTime {

// Adds a tree that sways in the wind to each child node of `root`, until Dispose.
class ShakeTheTree {
public:
    void Init(engine::Node* root);
    void Dispose();

private:
    std::vector<engine::Ref<engine::Node>> mTrees;
    HeldBundle mBundle;
};

}  // namespace VurHotfixRunTime
