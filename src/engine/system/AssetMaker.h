#pragma once
#include <nlohmann/json_fwd.hpp>

#include "engine/system/Bundle.h"

struct Mix_Chunk;

namespace engine {

class AnimationClip;
struct BundleFile;

// {"length": 0.6, "loop": true, "Icon/Glow.alpha": [[0, 0], [0.3, 1], [0.6, 0]], "rotation": [[0, 0], [0.6, 360]]}
std::unique_ptr<AnimationClip> ReadClip(const std::string& name, const std::string& text);
// {"border": 44, "pivot": [0.5, 0], "pixelsPerUnit": 50}: what a "sprites.json" tells of one picture.
void DescribeSprite(Sprite& sprite, const nlohmann::json& about);
bool IsSound(std::string_view file);

// The pictures and sounds of a bundle, unpacked. Decoding is slow and touches nothing else: any thread may do it.
class TemplateXml;

struct DecodedMedia {
    struct Free {
        void operator()(Mix_Chunk* sound) const;
    };
    // Ahead: all that can be done before somebody asks for it.
    DecodedMedia(const BundleFile& file, const std::weak_ptr<const void>& owner, bool ahead);
    std::map<std::string, std::shared_ptr<const TemplateXml>> templates;  // expanded ahead, if asked for
    std::map<std::string, std::unique_ptr<Texture>> pictures;
    std::map<std::string, std::unique_ptr<Mix_Chunk, Free>> sounds;
};

// Turns the files of a bundle into assets. What cannot be made is logged and left out.
class AssetMaker {
public:
    // The finder gives what a template or a list names, once it is used.
    AssetMaker(const BundleFile& file, DecodedMedia& media, AssetFinder assets)
        : mFile(file), mMedia(media), mAssetsNamed(std::move(assets)) {}
    std::vector<std::unique_ptr<Asset>> MakeAll();

private:
    void MakePictures();
    void DescribeSprites(const std::string& json);
    void Make(const std::string& file, const std::string& bytes);
    std::unique_ptr<Asset> MakeTemplate(const std::string& name, const std::string& xml,
                                        std::shared_ptr<const TemplateXml> whole) const;
    std::unique_ptr<Asset> MakeSkeleton(const std::string& name, const std::string& text) const;
    template <class T>
    T* Add(std::unique_ptr<T> asset);

    const BundleFile& mFile;
    DecodedMedia& mMedia;
    AssetFinder mAssetsNamed;
    std::vector<std::unique_ptr<Asset>> mAssets;
    std::map<std::string, Sprite*> mSprites;
};

}  // namespace engine
