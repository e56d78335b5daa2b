#pragma once
#include "engine/system/Bundle.h"
#include "startup/basics/Dictionary.h"
#include "startup/basics/Singleton.h"

namespace VurBaseFramework {

// Owns every bundle that the client loads, counts who uses it, and keeps the last few released ones for quick reuse.
// Names are taken in any case. Every load needs one release, whenever it comes: also while the load still runs.
class ResourcesManager : public Singleton<ResourcesManager> {  // below the game's, which knows their kinds
public:
    // Which bundles need which; before it everything else loads without what it needs.
    void LoadManifest();
    // With all bundles that it needs. One that cannot be loaded counts as in use and has no assets.
    void LoadBundle(const std::string& name);
    engine::Task<> LoadBundleAsync(std::string name);
    // Throws std::runtime_error when the bundle is not in use.
    void UnloadBundle(const std::string& name);
    // Whoever waits for a bundle that is still on its way waits no more.
    void GiveUpLoads();
    void Shutdown();

    // None when the bundle is not loaded or lacks the asset.
    template <class T>
    T* FindAsset(const std::string& bundleName, const std::string& assetName) {
        engine::Bundle* bundle = LoadedBundle(bundleName);
        return bundle ? bundle->Find<T>(assetName) : nullptr;
    }
    // The same, with an error in the log.
    template <class T>
    T* GetAsset(const std::string& bundleName, const std::string& assetName) {
        T* asset = FindAsset<T>(bundleName, assetName);
        if (!asset) ReportMissing(bundleName, assetName);
        return asset;
    }

    // Whether the manifest names this bundle.
    bool Exists(const std::string& name) const;
    // How many loads of this bundle were not released yet.
    int RefCount(const std::string& name) const;
    bool IsLoaded(const std::string& name) const;

private:
    friend class Singleton<ResourcesManager>;
    ResourcesManager();

    static constexpr size_t kReleasedBundles = 10;
    struct ABInfo {
        std::unique_ptr<engine::Bundle> AssetBundle;
        int RefCount = 0;
        bool loaded = false;  // though perhaps without a bundle, when its file is missing
        std::optional<engine::Completion<>> loading;
    };

    std::vector<std::string> WithDependencies(const std::string& name) const;
    ABInfo& Retain(const std::string& name);
    void Release(const std::string& name);
    void LoadOneBundle(const std::string& name);
    engine::Task<> LoadOneBundleAsync(std::string name);
    engine::Task<> Fetch(std::string name);
    void Finish(const std::string& name, std::unique_ptr<engine::Bundle> bundle);
    void Park(const std::string& name);
    engine::Bundle* LoadedBundle(const std::string& name);
    static void ReportMissing(const std::string& bundleName, const std::string& assetName);

    const engine::BundleManifest* mAssetBundleManifestObject = nullptr;
    std::unordered_map<std::string, ABInfo> mLoadedBundles;  // in use, or on their way
    QueueDictionary<std::string, ABInfo> mLRUcacheDict;      // released, the oldest first
};

}  // namespace VurBaseFramework
