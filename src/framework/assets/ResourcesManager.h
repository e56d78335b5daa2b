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

// Bundles by kind and short name. Every load is paired with one unload; assets are taken while the bundle is loaded.
class ResourcesManager final : public GameModuleBase {
public:
    ResourcesManager();
    ~ResourcesManager() override;

    void LoadManifest();
    void LoadBundleByType(EABType type, const std::string& abName);
    engine::Task<> LoadBundleByTypeAsync(EABType type, const std::string& abName);
    void UnLoadBundleByType(EABType type, const std::string& abName);
    // The asset named like its bundle, or by its own name; none when it is missing or of another class.
    template <class K>
    K* GetAssetByType(EABType type, const std::string& bundleName) {
        return GetAssetByType<K>(type, bundleName, bundleName);
    }
    template <class K>
    K* GetAssetByType(EABType type, const std::string& bundleName, const std::string& assetName) {
        return Bundles().GetAsset<K>(GetBundleNameByType(type, bundleName), assetName);
    }
    // One that may be missing.
    template <class K>
    K* FindAssetByType(EABType type, const std::string& bundleName, const std::string& assetName) {
        return Bundles().FindAsset<K>(GetBundleNameByType(type, bundleName), assetName);
    }
    ResourcesPool& ResPool() { return *mResourcesPool; }

    // "assets/bundles/unit/1001.ab"
    static std::string GetBundleNameByType(EABType type, std::string_view name);
    static std::string NameOf(EABType type);

private:
    static VurBaseFramework::ResourcesManager& Bundles() { return VurBaseFramework::ResourcesManager::Instance(); }

    std::unique_ptr<ResourcesPool> mResourcesPool;
};

}  // namespace VurHotfixFramework
