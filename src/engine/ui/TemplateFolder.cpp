#include "engine/ui/TemplateFolder.h"

#include <filesystem>
#include <nlohmann/json.hpp>

#include "engine/Lower.h"
#include "engine/system/AssetMaker.h"
#include "engine/system/File.h"
#include "engine/world/Animator.h"

namespace engine {

namespace {

// Borders, pivots and sizes stand in the "sprites.json" beside the pictures.
void Describe(Sprite& sprite, const std::filesystem::path& picture) {
    const auto file = ReadFile(picture.parent_path() / "sprites.json");
    const auto all = file ? nlohmann::json::parse(*file, nullptr, false) : nlohmann::json();
    if (const auto about = all.find(picture.stem().string()); about != all.end()) DescribeSprite(sprite, *about);
}

}  // namespace

TemplateFolder::TemplateFolder(const std::vector<std::string>& folders) {
    std::error_code error;
    for (const std::string& folder : folders)
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error))
            if (entry.is_regular_file()) mFiles.emplace(Lower(entry.path().filename().string()), entry.path());
    mSource.xml = [this](const std::string& name) { return FindXml(name); };
    mSource.sprite = [this](const std::string& name) { return FindPicture(name); };
    mSource.asset = [this](const std::string& name, auto fits) {
        Asset* clip = FindClip(name);
        return clip && fits(clip) ? clip : nullptr;
    };
}

TemplateAsset* TemplateFolder::Read(const std::string& name) {
    const std::string* xml = FindXml(name);
    if (!xml) throw std::runtime_error("no template " + name);
    mTemplates.push_back(TemplateReader::Read(name, *xml, mSource));
    return mTemplates.back().get();
}

const std::string* TemplateFolder::FindXml(const std::string& name) {
    if (const auto known = mXml.find(name); known != mXml.end()) return &known->second;
    const auto file = mFiles.find(Lower(name) + ".xml");
    auto xml = file == mFiles.end() ? std::nullopt : ReadFile(file->second);
    return xml ? &(mXml[name] = std::move(*xml)) : nullptr;
}

Sprite* TemplateFolder::FindPicture(const std::string& name) {
    std::unique_ptr<Sprite>& sprite = mSprites[name];
    if (sprite) return sprite.get();
    const std::string plain = Lower(name.substr(name.rfind('/') + 1));
    for (const char* ending : {".png", ".svg"}) {
        const auto file = mFiles.find(plain + ending);
        const auto bytes = file == mFiles.end() ? std::nullopt : ReadFile(file->second);
        std::unique_ptr<Texture> texture = bytes ? Texture::Read(name, *bytes) : nullptr;
        if (!texture) continue;
        const Rect whole{0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height())};
        sprite = std::make_unique<Sprite>(name, texture.get(), whole);
        Describe(*sprite, file->second);
        mTextures.push_back(std::move(texture));
        break;
    }
    return sprite.get();
}

Asset* TemplateFolder::FindClip(const std::string& name) {
    const std::string plain = name.substr(name.rfind('/') + 1);
    std::unique_ptr<Asset>& clip = mClips[plain];
    if (const auto file = mFiles.find(Lower(plain) + ".clip.json"); !clip && file != mFiles.end())
        if (const auto text = ReadFile(file->second)) clip = ReadClip(plain, *text);
    return clip.get();
}

}  // namespace engine
