#pragma once
#include "engine/Asset.h"
#include "engine/Task.h"

namespace engine {

// A file that holds assets: templates, pictures, sounds, data; or one scene. assets/README.md tells which file makes
// which asset. An asset may name others of its own bundle or of those that the manifest lists for it.
class Bundle final : public Object {
public:
    ~Bundle() override;
    // Loads a bundle; returns none when there is no such file, or when it is not a whole bundle.
    static std::unique_ptr<Bundle> Load(const std::string& path);
    // Loads the bundle in the background; the task ends on the main thread.
    static Task<std::unique_ptr<Bundle>> LoadAsync(std::string path);

    const std::string& Name() const;
    bool IsScene() const;
    // Makes every asset; later calls return the same assets, which live as long as the bundle.
    const std::vector<std::unique_ptr<Asset>>& LoadAllAssets();
    // Makes every asset, the slow part in the background. The bundle may be destroyed before the task ends.
    Task<> LoadAllAssetsAsync();
    // Finds an asset by its name, whatever its case; returns none when the bundle lacks it.
    template <class T = Asset>
    T* Find(std::string_view asset) {
        return static_cast<T*>(Find(asset, AssetFinder::Is<T>));
    }

private:
    class Content;
    using Fits = AssetFinder::Fits;
    explicit Bundle(std::shared_ptr<Content> content);
    Asset* Find(std::string_view asset, Fits fits);
    Asset* Resolve(const std::string& reference, Fits fits);

    std::shared_ptr<Content> mContent;
    std::vector<std::unique_ptr<Asset>> mAssets;
    bool mMade = false;
};

// Lists which bundles each bundle needs, directly or through other bundles, in a stable order.
class BundleManifest final : public Asset {
public:
    using Asset::Asset;
    const std::vector<std::string>& Dependencies(const std::string& bundle) const;
    std::unordered_map<std::string, std::vector<std::string>> dependencies;
};

// Lists other assets, each list under a name: for instance the pictures of a building.
class AssetList final : public Asset {
public:
    AssetList(std::string name, std::map<std::string, std::vector<std::string>> lists, AssetFinder assets);

    size_t Count(const std::string& list) const;
    // Returns an asset of a list; none past the list's end, or when the asset is missing.
    template <class T>
    T* At(const std::string& list, size_t index) const {
        return index < Count(list) ? mAssets.Find<T>(mLists.at(list)[index]) : nullptr;
    }

private:
    std::map<std::string, std::vector<std::string>> mLists;
    AssetFinder mAssets;
};

// The few assets packed into the application itself, there before any bundle: screen layouts and the set-up.
class Resources {
public:
    // Returns the packed asset with this name, or none.
    template <class T>
    static T* Load(std::string_view name) {
        Bundle* packed = Packed();
        return packed ? packed->Find<T>(name) : nullptr;
    }

private:
    static Bundle* Packed();
};

}  // namespace engine
