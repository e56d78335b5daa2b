#pragma once
#include "engine/system/Bundle.h"
#include "startup/basics/Dictionary.h"
#include "startup/basics/Singleton.h"

namespace VurBaseFramework {

// Owns every bundle that the client loads, counts who uses it, and keeps the last few released ones for quick reuse.
// Capital and small letters in names are the same. Every load needs one release, which may come before the load ends.
class ResourcesManager : public Singleton<ResourcesManager> {  // the game layer's manager builds on this one
public:
    // Loads the list of which bundles need which. Before this, a bundle loads without those that it needs.
    void LoadManifest();
    // Loads a bundle with all that it needs. A bundle that cannot be loaded counts as in use and has no assets.
    void LoadBundle(const std::string& name);
    engine::Task<> LoadBundleAsync(std::string name);
    // Releases one load of a bundle; throws std::runtime_error when the bundle is not in use.
    void UnloadBundle(const std::string& name);
    // Ends the coroutines that wait for bundles still being loaded.
    void GiveUpLoads();
    void Shutdown();

    // Returns an asset; none when the bundle is not loaded or lacks the asset.
    template <class T>
    T* FindAsset(const std::string& bundleName, const std::string& assetName) {
        engine::Bundle* bundle = LoadedBundle(bundleName);
        return bundle ? bundle->Find<T>(assetName) : nullptr;
    }
    // Finds an asset; logs an error when it is missing.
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
        bool loaded = false;  // true also if the file is missing and there is no bundle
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
    std::unordered_map<std::string, ABInfo> mLoadedBundles;  // in use, or still being loaded
    QueueDictionary<std::string, ABInfo> mLRUcacheDict;      // released, the oldest first
};

}  // namespace VurBaseFramework
