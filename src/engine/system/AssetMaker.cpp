#include "engine/system/AssetMaker.h"

#include <SDL_mixer.h>

#include <nlohmann/json.hpp>

#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/system/BundleFile.h"
#include "engine/templates/Template.h"
#include "engine/templates/TemplateXml.h"
#include "engine/world/Animator.h"
#include "engine/world/Skeleton.h"

namespace engine {

namespace {

using Json = nlohmann::json;

bool IsPicture(std::string_view file) { return file.ends_with(".webp") || file.ends_with(".png"); }

AnimationClip::Track ReadTrack(const std::string& name, const Json& keys) {
    static const std::map<std::string_view, AnimationClip::Value> values{
        {"x", AnimationClip::Value::X},           {"y", AnimationClip::Value::Y},
        {"scaleX", AnimationClip::Value::ScaleX}, {"scaleY", AnimationClip::Value::ScaleY},
        {"alpha", AnimationClip::Value::Alpha},   {"rotation", AnimationClip::Value::Rotation},
        {"red", AnimationClip::Value::Red},       {"green", AnimationClip::Value::Green},
        {"blue", AnimationClip::Value::Blue},     {"active", AnimationClip::Value::Active}};
    const size_t point = name.rfind('.');
    const auto value = values.find(std::string_view(name).substr(point + 1));
    if (value == values.end()) throw std::runtime_error("no such track: " + name);
    AnimationClip::Track track{point == std::string::npos ? "" : name.substr(0, point), value->second, {}};
    for (const Json& key : keys) track.curve.keys.push_back({key.at(0).get<float>(), key.at(1).get<float>()});
    return track;
}

std::unique_ptr<Asset> MakeManifest(const std::string& name, const Json& json) {
    auto manifest = std::make_unique<BundleManifest>(name);
    manifest->dependencies = json.get<decltype(manifest->dependencies)>();
    return manifest;
}

// Reads "border": one number for all sides, or [left, bottom, right, top].
void SetBorder(Sprite& sprite, const Json& border) {
    const auto side = [&border](size_t index) {
        return border.is_array() ? border.at(index).get<float>() : border.get<float>();
    };
    sprite.left = side(0);
    sprite.bottom = side(1);
    sprite.right = side(2);
    sprite.top = side(3);
}

}  // namespace

std::unique_ptr<AnimationClip> ReadClip(const std::string& name, const std::string& text) {
    const Json json = Json::parse(text);
    auto clip = std::make_unique<AnimationClip>(name);
    clip->loop = json.value("loop", false);
    for (const auto& [track, keys] : json.items())
        if (keys.is_array()) clip->tracks.push_back(ReadTrack(track, keys));
    for (const auto& track : clip->tracks)
        if (!track.curve.keys.empty()) clip->length = std::max(clip->length, track.curve.keys.back().time);
    clip->length = json.value("length", clip->length);
    return clip;
}

void DescribeSprite(Sprite& sprite, const Json& about) {
    if (about.contains("border")) SetBorder(sprite, about["border"]);
    if (about.contains("pivot")) sprite.pivot = {about["pivot"].at(0), about["pivot"].at(1)};
    sprite.pixelsPerUnit = about.value("pixelsPerUnit", sprite.pixelsPerUnit);
}

bool IsSound(std::string_view file) {
    return file.ends_with(".wav") || file.ends_with(".ogg") || file.ends_with(".mp3");
}

template <class T>
T* AssetMaker::Add(std::unique_ptr<T> asset) {
    T* added = asset.get();
    mAssets.push_back(std::move(asset));
    return added;
}

std::vector<std::unique_ptr<Asset>> AssetMaker::MakeAll() {
    MakePictures();
    for (const auto& file : mFile->files) {
        if (IsPicture(file.name) || file.name.starts_with("shared/") || file.name == "sprites.json") continue;
        RunGuarded(mFile->name + ": " + file.name, [&] { Make(file.name, file.bytes); });
    }
    return std::move(mAssets);
}

std::vector<std::unique_ptr<Asset>> AssetMaker::MakeAllReady() {
    mIsReady = true;
    return MakeAll();
}

void AssetMaker::MakePictures() {
    for (const auto& [file, bytes] : mFile->files) {
        auto picture = IsPicture(file) ? Texture::Read(file, {bytes, mFile}) : nullptr;
        if (!picture) continue;
        if (mIsReady) picture->Surface();
        const std::string name = AssetName(file);
        Texture* texture = Add(std::move(picture));
        const Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
        mSprites[name] = Add(std::make_unique<Sprite>(name, texture, whole));
    }
    if (const std::string* sprites = mFile->Find("sprites.json"))
        RunGuarded(mFile->name + ": sprites.json", [&] { DescribeSprites(*sprites); });
}

void AssetMaker::DescribeSprites(const std::string& json) {
    const Json sprites = Json::parse(json);
    for (const auto& [name, about] : sprites.items()) {
        if (about.contains("picture")) {
            const auto sheet = mSprites.find(about.at("picture"));
            if (sheet == mSprites.end()) throw std::runtime_error("no picture for " + name);
            Texture* texture = sheet->second->texture;
            const auto& area = about.at("area");  // counted from the upper left corner, as picture editors do
            const float height = area.at(3),
                        y = static_cast<float>(texture->Height()) - area.at(1).get<float>() - height;
            mSprites[name] = Add(std::make_unique<Sprite>(name, texture, Rect{area.at(0), y, area.at(2), height}));
        }
        const auto found = mSprites.find(name);
        if (found != mSprites.end()) DescribeSprite(*found->second, about);
    }
}

void AssetMaker::Make(const std::string& file, const std::string& bytes) {
    const std::string name = AssetName(file);
    if (IsSound(file)) {
        Mix_Chunk* sound = Mix_LoadWAV_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1);
        if (!sound) throw std::runtime_error("not a sound");
        Add(std::make_unique<AudioClip>(name, sound));
    } else if (file.ends_with(".xml")) {
        Add(MakeTemplate(name, bytes));
    } else if (file.ends_with(".clip.json")) {
        Add(ReadClip(name, bytes));
    } else if (file.ends_with(".skeleton.json")) {
        Add(MakeSkeleton(name, bytes));
    } else if (file.ends_with(".list.json")) {
        Add(std::make_unique<AssetList>(name, Json::parse(bytes).get<std::map<std::string, std::vector<std::string>>>(),
                                        mAssetsNamed));
    } else if (file.ends_with(".manifest.json")) {
        Add(MakeManifest(name, Json::parse(bytes)));
    } else {
        Add(std::make_unique<TextAsset>(name, bytes));
    }
}

// Makes a template that is built at its first use: what it shows may lie in bundles that are loaded later. What the
// template includes lies in its own bundle.
std::unique_ptr<Asset> AssetMaker::MakeTemplate(const std::string& name, const std::string& xml) const {
    TemplateReader::Source source;
    source.xml = [file = mFile.get()](const std::string& shared) { return file->Find("shared/" + shared + ".xml"); };
    source.assets = mAssetsNamed;
    std::shared_ptr<const TemplateXml> whole;
    try {
        if (mIsReady) whole = TemplateReader::Expand(name, xml, source);
    } catch (const std::runtime_error&) {  // the error is logged when the template is first used
    }
    if (whole) return std::make_unique<TemplateAsset>(name, TemplateReader::InParts(std::move(whole), source));
    return std::make_unique<TemplateAsset>(
        name, [name, &xml, source](bool) { return TemplateReader::Read(name, xml, source)->TakeRoot(); });
}

std::unique_ptr<Asset> AssetMaker::MakeSkeleton(const std::string& name, const std::string& text) const {
    std::vector<Ref<Sprite>> sprites;
    for (const auto& [unused, sprite] : mSprites) sprites.emplace_back(sprite);
    return std::make_unique<SkeletonData>(name, text, std::move(sprites));
}

}  // namespace engine
