#include "world/town/ShakeTheTree.h"

#include "engine/Format.h"
#include "engine/Scene.h"
#include "engine/world/Skeleton.h"
#include "framework/Game.h"
#include "framework/ResourcesManager.h"

namespace VurHotfixRunTime {

namespace {
const std::string kBundle = "building_bg";
}

void ShakeTheTree::Init(engine::Node* root) {
    if (!root) return;
    Game::ResourcesMgr().LoadBundleByType(EABType::UnitSkeletonInfo, kBundle);
    mIsLoaded = true;
    auto* data = Game::ResourcesMgr().GetAssetByType<engine::SkeletonData>(EABType::UnitSkeletonInfo, kBundle);
    if (!data) return;
    for (size_t spot = 0; spot < root->ChildCount(); ++spot) {
        engine::Node* tree = engine::Node::Create(engine::Format("Tree{0}", spot), root->Child(spot));
        tree->SetLayer(root->Layer());
        auto* figure = tree->Add<engine::Skeleton>();
        figure->data = data;
        figure->sortingLayer = engine::Layers::SortingNumber("House_Building");
        figure->sortingOrder = 3;
        figure->Play("animation", true);
        figure->Advance(static_cast<float>(spot) * 0.7f);  // not all with the same gust
        mTrees.emplace_back(tree);
    }
}

void ShakeTheTree::Dispose() {
    for (const auto& tree : std::exchange(mTrees, {}))
        if (tree) tree->Destroy();
    if (std::exchange(mIsLoaded, false)) Game::ResourcesMgr().UnLoadBundleByType(EABType::UnitSkeletonInfo, kBundle);
}

}  // namespace VurHotfixRunTime
