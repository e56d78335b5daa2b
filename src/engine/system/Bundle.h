#pragma once
#include "engine/Asset.h"
#include "engine/Task.h"

namespace engine {

// A file that holds assets: templates, pictures, sounds, data; or one scene. In the development mode the same bundle
// is read from the source tree.
class Bundle final : public Object {
public:
    ~Bundle() override;
    // None when there is no such file or it is not a whole bundle.
    static std::unique_ptr<Bundle> Load(const std::string& path);
    // The same off the frame; the task ends on the main thread.
    static Task<std::unique_ptr<Bundle>> LoadAsync(std::string path);

    const std::string& Name() const { return mName; }
    bool IsScene() const { return mIsScene; }
    // Makes every asset; later calls give the same ones. They live as long as the bundle.
    const std::vector<std::unique_ptr<Asset>>& LoadAllAssets();
    Task<> LoadAllAssetsAsync();

private:
    struct Content;
    explicit Bundle(std::unique_ptr<Content> content);

    std::string mName;
    bool mIsScene = false;
    std::unique_ptr<Content> mContent;
    std::vector<std::unique_ptr<Asset>> mAssets;
};

// Which bundles each bundle needs, directly and through others, in a stable order.
class BundleManifest final : public Asset {
public:
    using Asset::Asset;
    const std::vector<std::string>& Dependencies(const std::string& bundle) const;
    std::unordered_map<std::string, std::vector<std::string>> dependencies;
};

}  // namespace engine
