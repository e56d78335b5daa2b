#pragma once
#include <nlohmann/json_fwd.hpp>

#include "engine/system/Bundle.h"

namespace engine {

class AnimationClip;
struct BundleFile;

// Reads a clip: {"length": 0.6, "loop": true, "Icon/Glow.alpha": [[0, 0], [0.6, 1]], "rotation": [[0, 0], [0.6, 360]]}
std::unique_ptr<AnimationClip> ReadClip(const std::string& name, const std::string& text);
// Gives a sprite the values that "sprites.json" has for it: {"border": 44, "pivot": [0.5, 0], "pixelsPerUnit": 50}.
void DescribeSprite(Sprite& sprite, const nlohmann::json& about);
bool IsSound(std::string_view file);

// Turns the files of a bundle into assets. What cannot be made is logged and left out. An AssetMaker touches nothing
// else: any thread may use it.
class AssetMaker {
public:
    // The finder gives the assets that a template or a list names, once the template or list is used.
    AssetMaker(std::shared_ptr<const BundleFile> file, AssetFinder assets)
        : mFile(std::move(file)), mAssetsNamed(std::move(assets)) {}
    std::vector<std::unique_ptr<Asset>> MakeAll();
    // Makes all assets and does at once what else waits for their first use: decodes pictures, puts templates together.
    std::vector<std::unique_ptr<Asset>> MakeAllReady();

private:
    void MakePictures();
    void DescribeSprites(const std::string& json);
    void Make(const std::string& file, const std::string& bytes);
    std::unique_ptr<Asset> MakeTemplate(const std::string& name, const std::string& xml) const;
    std::unique_ptr<Asset> MakeSkeleton(const std::string& name, const std::string& text) const;
    template <class T>
    T* Add(std::unique_ptr<T> asset);

    const std::shared_ptr<const BundleFile> mFile;
    const AssetFinder mAssetsNamed;
    bool mIsReady = false;
    std::vector<std::unique_ptr<Asset>> mAssets;
    std::map<std::string, Sprite*> mSprites;
};

}  // namespace engine
