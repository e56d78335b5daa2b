#pragma once
#include "engine/Asset.h"
#include "engine/Task.h"
#include "framework/objects/GameModule.h"
#include "startup/bundles/ResourcesManager.h"

// The kinds of asset bundles; each has a folder of its own.
enum class EABType {
    Invalid,
    Unit,
    Scene,
    Effect,
    Atlas,
    UI,
    Skin,
    IconBuff,
    IconUnit,
    IconItem,
    IconSkill,
    Audio,
    Misc,
    Maze,
    UnitSkeletonInfo,
    Action,
    House,
    Farm,
    Font,
    AnimationClip,
    Meme,
    Shader,
    Max,
};

namespace VurHotfixFramework {

class ResourcesPool;

// Loads bundles by kind and short name. Pair every load with one unload; take assets only while the bundle is loaded.
class ResourcesManager final : public GameModuleBase {
public:
    ResourcesManager();
    ~ResourcesManager() override;

    void LoadManifest();
    void LoadBundleByType(EABType type, const std::string& abName);
    engine::Task<> LoadBundleByTypeAsync(EABType type, const std::string& abName);
    void UnLoadBundleByType(EABType type, const std::string& abName);
    // Returns the asset named like its bundle, or called assetName; null when it is missing or of another class.
    template <class K>
    K* GetAssetByType(EABType type, const std::string& bundleName) {
        return GetAssetByType<K>(type, bundleName, bundleName);
    }
    template <class K>
    K* GetAssetByType(EABType type, const std::string& bundleName, const std::string& assetName) {
        return Bundles().GetAsset<K>(GetBundleNameByType(type, bundleName), assetName);
    }
    // Returns an asset that may be missing: then null, without an error in the log.
    template <class K>
    K* FindAssetByType(EABType type, const std::string& bundleName, const std::string& assetName) {
        return Bundles().FindAsset<K>(GetBundleNameByType(type, bundleName), assetName);
    }
    ResourcesPool& ResPool() { return *mResourcesPool; }

    // Returns a path such as "assets/bundles/unit/1001.ab".
    static std::string GetBundleNameByType(EABType type, std::string_view name);
    static std::string NameOf(EABType type);

private:
    static VurBaseFramework::ResourcesManager& Bundles() { return VurBaseFramework::ResourcesManager::Instance(); }

    std::unique_ptr<ResourcesPool> mResourcesPool;
};

}  // namespace VurHotfixFramework
