#include "scenes/town/ShakeTheTree.h"

#include "engine/Format.h"
#include "engine/Scene.h"
#include "engine/world/Skeleton.h"

namespace VurHotfixRunTime {

void ShakeTheTree::Init(engine::Node* root) {
    if (!root) return;
    mBundle = HeldBundle(EABType::UnitSkeletonInfo, "building_bg");
    auto* data = mBundle.Asset<engine::SkeletonData>();
    if (!data) return;
    for (size_t spot = 0; spot < root->ChildCount(); ++spot) {
        engine::Node* tree = engine::Node::Create(engine::Format("Tree{0}", spot), root->Child(spot));
        tree->SetLayer(root->Layer());
        auto* figure = tree->Add<engine::Skeleton>();
        figure->data = data;
        figure->sortingLayer = engine::Layers::SortingNumber("House_Building");
        figure->sortingOrder = 3;
        figure->Play("animation", true);
        figure->Advance(static_cast<float>(spot) * 0.7f);  // the trees don't all sway at the same time
        mTrees.emplace_back(tree);
    }
}

void ShakeTheTree::Dispose() {
    for (const auto& tree : std::exchange(mTrees, {}))
        if (tree) tree->Destroy();
    mBundle.Release();
}

}  // namespace VurHotfixRunTime
