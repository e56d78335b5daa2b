// Tests that every unit, dress and pet of the tables has a figure that can do what the game asks of it.
#include <gmock/gmock.h>

#include "engine/Node.h"
#include "engine/world/Skeleton.h"
#include "framework/assets/ResourcesManager.h"
#include "startup/basics/Utility.h"
#include "support/Preview.h"
#include "tables/Codes.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Units.h"

namespace VurHotfixRunTime {

namespace {

// Returns which of a figure's bundles, nodes and clips are missing.
std::string Missing(const std::string& name, const std::vector<std::string>& clips) {
    auto& resources = Game::ResourcesMgr();
    for (const EABType type : {EABType::Unit, EABType::UnitSkeletonInfo}) resources.LoadBundleByType(type, name);
    std::string missing;
    const auto* model = resources.GetAssetByType<engine::TemplateAsset>(EABType::Unit, name);
    engine::Node* root = model ? model->Instantiate() : nullptr;
    for (const char* node : {"animation", "actions", "hudNode", "top", "buttom", "effectNode"})
        if (!root || !root->Find(node)) missing += std::string(" node ") + node;
    const auto* skeleton = resources.GetAssetByType<engine::SkeletonData>(EABType::UnitSkeletonInfo, name);
    for (const std::string& clip : clips)
        if (!skeleton || !skeleton->HasClip(clip)) missing += " clip " + clip;
    if (root) root->Destroy();
    for (const EABType type : {EABType::Unit, EABType::UnitSkeletonInfo}) resources.UnLoadBundleByType(type, name);
    return missing;
}

}  // namespace

TEST(EveryFigure, HasItsNodesAndClips) {
    Preview preview;
    const std::vector<std::string> clips{"idle_nat", "idle_atk", "run", "born"};
    for (const auto& unit : UnitBaseManager::instance().Rows()) {
        if (static_cast<EUnitType>(unit.Type) == EUnitType::InteractObj) continue;
        EXPECT_EQ(Missing(std::to_string(unit.ID), clips), "") << unit.ID;
    }
    for (const auto& skin : SkinBaseManager::instance().Rows())
        if (skin.skinId > 0) {
            const std::string name = std::to_string(skin.UnitId) + "_" + std::to_string(skin.skinId);
            EXPECT_EQ(Missing(name, clips), "") << name;
        }
    for (const auto& pet : PetBaseManager::instance().Rows()) {
        std::vector<std::string> own = pet.Idle.NatName;
        std::istringstream runs(pet.Run);
        for (std::string run; std::getline(runs, run, ',');) own.push_back(run);
        for (const auto& phase : pet.Animations.anims)
            for (const auto& trick : phase.anim) own.push_back(trick.name);
        EXPECT_EQ(Missing(pet.model, own), "") << pet.model;
    }
    EXPECT_EQ(preview.Complaints(), "");
}

}  // namespace VurHotfixRunTime
