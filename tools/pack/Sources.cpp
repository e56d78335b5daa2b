#include "Sources.h"

#include <iostream>
#include <nlohmann/json.hpp>
#include <pugixml.hpp>

#include "engine/system/BundleFile.h"
#include "engine/system/File.h"

namespace fs = std::filesystem;

namespace {

// Folder of assets/ -> where its bundles lie. A file makes a bundle, a folder makes one of all its files.
constexpr std::array<std::pair<const char*, const char*>, 21> kFolders{{{"units", "unit/"},
                                                                        {"scenes", "scene/"},
                                                                        {"effects", "effect/"},
                                                                        {"atlas", "atlas/"},
                                                                        {"ui", "ui/"},
                                                                        {"skins", "skin/"},
                                                                        {"pictures/buff", "icon/buff/"},
                                                                        {"pictures/unit", "icon/unit/"},
                                                                        {"pictures/item", "icon/item/"},
                                                                        {"pictures/skill", "icon/skill/"},
                                                                        {"sounds", "audio/"},
                                                                        {"misc", "misc/"},
                                                                        {"maze", "maze/"},
                                                                        {"skeletons", "unitskeletoninfo/"},
                                                                        {"actions", "action/"},
                                                                        {"house", "house/"},
                                                                        {"farm", "farm/"},
                                                                        {"fonts", "font/"},
                                                                        {"clips", "animationclip/"},
                                                                        {"meme", "meme/"},
                                                                        {"shaders", ""}}};
constexpr const char* kPacked = "resources.ab";
constexpr const char* kCommonAtlas = "assets/bundles/atlas/commonimage.ab";

using Bundles = std::map<std::string, BundleSource>;

std::vector<fs::path> Entries(const fs::path& folder) {
    std::vector<fs::path> entries;
    if (!fs::is_directory(folder)) return entries;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.path().filename().string()[0] != '.') entries.push_back(entry.path());
    std::sort(entries.begin(), entries.end());
    return entries;
}

void AddFile(BundleSource& bundle, const fs::path& path) {
    const std::string file = path.filename();
    if (file == "sprites.json") {
        bundle.sprites.insert(path);
        return;
    }
    bundle.files.push_back({file, path});
    bundle.assets.insert(Lower(engine::AssetName(file)));
}

void AddFolder(Bundles& bundles, const fs::path& folder, const std::string& prefix) {
    const auto bundle = [&](std::string_view name) -> BundleSource& {
        const std::string full = "assets/bundles/" + prefix + Lower(name) + ".ab";
        BundleSource& one = bundles[full];
        one.name = full;
        one.isScene = prefix == "scene/";
        return one;
    };
    for (const fs::path& entry : Entries(folder)) {
        const std::string name = entry.filename();
        if (name == "shared" || name == "sprites.json") continue;
        if (!fs::is_directory(entry)) {
            AddFile(bundle(engine::AssetName(name)), entry);
            continue;
        }
        for (const fs::path& file : Entries(entry)) {
            if (fs::is_directory(file))
                Warn(file.string() + ": folders inside a bundle's folder are not packed");
            else
                AddFile(bundle(name), file);
        }
    }
    if (!fs::exists(folder / "sprites.json")) return;
    for (auto& [unused, one] : bundles)
        if (!one.files.empty() && one.files.front().path.parent_path() == folder) one.sprites.insert(folder / "sprites.json");
}

// The parts of its pictures that have names of their own.
void AddSprites(BundleSource& bundle) {
    for (const fs::path& path : bundle.sprites) {
        const auto sprites = nlohmann::json::parse(ReadWhole(path));
        for (const auto& [sprite, about] : sprites.items())
            if (about.contains("picture") && bundle.Holds(about["picture"].get<std::string>()))
                bundle.assets.insert(Lower(sprite));
    }
}

// ---- What the assets of a bundle name

class References {
public:
    References(Bundles& bundles, const fs::path& assets) : mBundles(bundles), mAssets(assets) {}

    void Resolve(BundleSource& bundle) {
        mBundle = &bundle;
        mFound.clear();
        const std::vector<SourceFile> own = bundle.files;
        for (const SourceFile& file : own) {
            if (file.name.ends_with(".xml")) ReadTemplate(file.path);
            if (file.name.ends_with(".list.json")) ReadList(file.path);
        }
        bundle.dependencies.assign(mFound.begin(), mFound.end());
    }

private:
    void ReadTemplate(const fs::path& path) {
        pugi::xml_document xml;
        const auto result = xml.load_file(path.c_str());
        if (!result) return Warn(path.string() + ": " + result.description());
        ReadElement(xml.document_element(), path);
    }

    void ReadElement(const pugi::xml_node& element, const fs::path& path) {
        for (const auto& attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            if (name != "name" && name != "text") Name(attribute.value(), name == "sprite" ? path : fs::path());
        }
        if (std::string_view(element.name()) == "Include") Include(element.attribute("template").value(), path);
        for (const auto& child : element.children())
            if (child.type() == pugi::node_element) ReadElement(child, path);
    }

    // The included template goes along in the bundle, with what it names.
    void Include(const std::string& name, const fs::path& path) {
        const std::string file = "shared/" + name + ".xml";
        const auto known = [&file](const SourceFile& one) { return one.name == file; };
        if (std::any_of(mBundle->files.begin(), mBundle->files.end(), known)) return;
        for (const fs::path& folder : {path.parent_path(), mAssets / "ui/shared", mAssets / "ui"}) {
            const fs::path source = folder / (name + ".xml");
            if (!fs::exists(source)) continue;
            mBundle->files.push_back({file, source});
            return ReadTemplate(source);
        }
        Warn(path.string() + ": no template \"" + name + "\" to include");
    }

    void ReadList(const fs::path& path) {
        const auto lists = nlohmann::json::parse(ReadWhole(path));
        for (const auto& list : lists)
            for (const auto& asset : list) Name(asset, path);
    }

    // "box": its own asset or one of the common atlas; "Atlas/box"; "item/101001": the main asset of that bundle.
    void Name(const std::string& reference, const fs::path& mustExist) {
        if (reference.empty() || reference.find('{') != std::string::npos || mBundle->Holds(reference)) return;
        if (const BundleSource* found = Find(reference)) {
            if (mBundle->name == kPacked)
                Copy(*found, reference.substr(reference.rfind('/') + 1));
            else if (found != mBundle)
                mFound.insert(found->name);
        } else if (!mustExist.empty()) {
            Warn(mustExist.string() + ": nothing is called \"" + reference + "\"");
        }
    }

    // What is packed into the application is shown before any bundle is there.
    void Copy(const BundleSource& from, const std::string& asset) {
        for (const SourceFile& file : from.files)
            if (Lower(engine::AssetName(file.name)) == Lower(asset)) mBundle->files.push_back(file);
        mBundle->assets.insert(Lower(asset));
        mBundle->sprites.insert(from.sprites.begin(), from.sprites.end());
    }

    const BundleSource* Find(const std::string& reference) const {
        const size_t slash = reference.rfind('/');
        if (slash == std::string::npos) {
            const auto common = mBundles.find(kCommonAtlas);
            return common != mBundles.end() && common->second.Holds(reference) ? &common->second : nullptr;
        }
        const std::string asset = reference.substr(slash + 1);
        for (const std::string& end : {reference.substr(0, slash), reference}) {
            const std::string path = "/" + Lower(end) + ".ab";
            for (const auto& [name, bundle] : mBundles)
                if (name.ends_with(path) && bundle.Holds(asset)) return &bundle;
        }
        return nullptr;
    }

    Bundles& mBundles;
    const fs::path& mAssets;
    BundleSource* mBundle = nullptr;
    std::set<std::string> mFound;
};

}  // namespace

void Warn(const std::string& message) { std::cerr << message << '\n'; }

std::string Lower(std::string_view text) {
    std::string lower(text);
    for (char& letter : lower)
        if (letter >= 'A' && letter <= 'Z') letter = static_cast<char>(letter - 'A' + 'a');
    return lower;
}

std::string ReadWhole(const fs::path& path) {
    auto bytes = engine::ReadFile(path);
    if (!bytes) throw std::runtime_error("cannot read " + path.string());
    return std::move(*bytes);
}

std::map<std::string, BundleSource> FindSources(const fs::path& assets) {
    Bundles bundles;
    for (const auto& [folder, prefix] : kFolders) AddFolder(bundles, assets / folder, prefix);
    BundleSource& packed = bundles[kPacked];
    packed.name = kPacked;
    for (const fs::path& file : Entries(assets / "packed")) AddFile(packed, file);

    for (auto& [unused, bundle] : bundles) AddSprites(bundle);
    References references(bundles, assets);
    for (auto& [unused, bundle] : bundles) references.Resolve(bundle);
    return bundles;
}
