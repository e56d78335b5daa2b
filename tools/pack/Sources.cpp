#include "Sources.h"

#include <nlohmann/json.hpp>
#include <pugixml.hpp>
#include <sstream>

#include "engine/system/BundleFile.h"
#include "engine/templates/TemplateXml.h"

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
constexpr const char* kAtlases = "assets/bundles/atlas/";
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

bool IsPicture(std::string_view file) { return file.ends_with(".png") || file.ends_with(".svg"); }

// Returns whether two files would be one asset: they have one name, or are pictures whose names differ in the ending.
bool IsSameAsset(const std::string& file, const std::string& other) {
    const auto name = [](const std::string& picture) { return engine::Lower(engine::AssetName(picture)); };
    return file == other || (IsPicture(file) && IsPicture(other) && name(file) == name(other));
}

void AddFile(BundleSource& bundle, const fs::path& path) {
    const std::string file = path.filename(), asset = engine::AssetName(file);
    if (file == "sprites.json") return bundle.sprites.push_back(path);
    const auto isSame = [&](const SourceFile& other) { return IsSameAsset(file, other.name); };
    if (const auto same = std::ranges::find_if(bundle.files, isSame); same != bundle.files.end()) {
        if (same->path.parent_path() == path.parent_path())
            Warn(path.string() + ": not packed, " + same->name + " has the same name");
        return;  // the file found first wins
    }
    bundle.files.push_back({file, path});
    bundle.assets.insert(engine::Lower(asset));
}

void AddFolder(Bundles& bundles, const fs::path& folder, const std::string& prefix) {
    const auto bundle = [&](std::string_view name) -> BundleSource& {
        const std::string full = "assets/bundles/" + prefix + engine::Lower(name) + ".ab";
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
        if (!one.files.empty() && one.files.front().path.parent_path() == folder)
            one.sprites.push_back(folder / "sprites.json");
}

// Adds the names of the bundle's sprites: parts of its pictures that have names of their own.
void AddSprites(BundleSource& bundle) {
    for (const fs::path& path : bundle.sprites) {
        const auto sprites = nlohmann::json::parse(ReadWhole(path));
        for (const auto& [sprite, about] : sprites.items())
            if (about.contains("picture") && bundle.Holds(about["picture"].get<std::string>()))
                bundle.assets.insert(engine::Lower(sprite));
    }
}

// ---- References from the assets of a bundle to other assets

class References {
public:
    References(Bundles& bundles, const std::vector<fs::path>& assets) : mBundles(bundles), mAssets(assets) {
        for (const fs::path& folder : assets)
            for (const auto& entry : fs::recursive_directory_iterator(folder))
                if (entry.path().extension() == ".xml") mTemplates.emplace(entry.path().stem(), entry.path());
        const fs::path palette = FindTemplate("palette", {});
        if (!palette.empty()) mPalette.load_file(palette.c_str());
    }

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
    // Reads a template with all that it includes, as the client does. Included templates are added to the bundle, too.
    void ReadTemplate(const fs::path& path) {
        const auto find = [&](const std::string& name) { return Include(name, path.parent_path()); };
        const auto isComponent = [&](std::string_view kind) {
            return kind != "Include" && FindTemplate(std::string(kind), path.parent_path()).empty();
        };
        try {
            find("palette");
            const engine::TemplateXml whole(path.stem(), ReadWhole(path), find, isComponent);
            ReadElement(whole.Root());
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(path.string() + ": " + error.what());
        }
    }

    fs::path FindTemplate(const std::string& name, const fs::path& near) const {
        std::vector<fs::path> folders{near};
        for (const fs::path& assets : mAssets) folders.insert(folders.end(), {assets / "ui/shared", assets / "ui"});
        for (const fs::path& folder : folders)
            if (!folder.empty() && fs::exists(folder / (name + ".xml"))) return folder / (name + ".xml");
        const auto anywhere = mTemplates.find(name);
        return anywhere == mTemplates.end() ? fs::path() : anywhere->second;
    }

    const std::string* Include(const std::string& name, const fs::path& near) {
        const fs::path source = FindTemplate(name, near);
        if (source.empty()) return nullptr;
        const std::string file = "shared/" + name + ".xml";
        const auto same = [&file](const SourceFile& one) { return one.name == file; };
        if (std::none_of(mBundle->files.begin(), mBundle->files.end(), same)) mBundle->files.push_back({file, source});
        std::string& text = mTexts[source];
        if (text.empty()) text = ReadWhole(source);
        return &text;
    }

    void ReadElement(const pugi::xml_node& element) {
        const std::string place = element.attribute(engine::TemplateXml::kSourceAttribute).value();
        ReadAttributes(element, place);
        if (const pugi::xml_attribute style = element.attribute("style"); style && !element.attribute("sprite"))
            ReadAttributes(mPalette.document_element().find_child_by_attribute("Style", "name", style.value()), place);
        for (const pugi::xml_node child : element.children()) ReadElement(child);
    }

    void ReadAttributes(const pugi::xml_node& element, const std::string& place) {
        for (const pugi::xml_attribute attribute : element.attributes()) {
            const std::string_view name = attribute.name();
            if (name == "sprite")
                Name(attribute.value(), place);
            else if (name != "name" && name != "text" && std::strchr(attribute.value(), '/'))
                NameAll(attribute.value());
        }
    }

    void NameAll(const std::string& references) {
        std::istringstream words(references);
        for (std::string word; words >> word;) Name(word, {});
    }

    void ReadList(const fs::path& path) {
        const auto lists = nlohmann::json::parse(ReadWhole(path));
        for (const auto& list : lists)
            for (const auto& asset : list) Name(asset, path);
    }

    // Notes the bundle that a reference needs. Place tells in a warning where the reference stands; empty: no warning.
    void Name(const std::string& reference, const std::string& place) {
        if (reference.empty() || mBundle->Holds(reference)) return;
        const BundleSource* found = Find(reference);
        if (!found) {
            if (!place.empty()) Warn(place + ": nothing is called \"" + reference + "\"");
        } else if (mBundle->name == kPacked) {
            Copy(*found, reference.substr(reference.rfind('/') + 1));
        } else if (found != mBundle) {
            mFound.insert(found->name);
        }
    }

    // Copies an asset into the application's own bundle, which is shown before any other bundle is there.
    void Copy(const BundleSource& from, const std::string& asset) {
        for (const SourceFile& file : from.files)
            if (engine::Lower(engine::AssetName(file.name)) == engine::Lower(asset)) mBundle->files.push_back(file);
        mBundle->assets.insert(engine::Lower(asset));
        for (const fs::path& path : from.sprites)
            if (!std::ranges::count(mBundle->sprites, path)) mBundle->sprites.push_back(path);
    }

    // Finds the bundle of a reference. "box": a picture of the common atlas, else of the first other atlas that has it;
    // "Atlas/box": a picture of this atlas; "item/101001": the main asset of this bundle.
    const BundleSource* Find(const std::string& reference) const {
        const size_t slash = reference.rfind('/');
        if (slash == std::string::npos) {
            const auto common = mBundles.find(kCommonAtlas);
            if (common != mBundles.end() && common->second.Holds(reference)) return &common->second;
            return FindIn(kAtlases, "", reference);
        }
        const std::string asset = reference.substr(slash + 1);
        const BundleSource* holder = FindIn("", "/" + engine::Lower(reference.substr(0, slash)) + ".ab", asset);
        return holder ? holder : FindIn("", "/" + engine::Lower(reference) + ".ab", asset);
    }

    const BundleSource* FindIn(std::string_view start, std::string_view end, const std::string& asset) const {
        for (const auto& [name, bundle] : mBundles)
            if (name.starts_with(start) && name.ends_with(end) && bundle.Holds(asset)) return &bundle;
        return nullptr;
    }

    Bundles& mBundles;
    const std::vector<fs::path>& mAssets;
    std::map<std::string, fs::path> mTemplates;  // paths by the templates' names
    std::map<fs::path, std::string> mTexts;
    pugi::xml_document mPalette;
    BundleSource* mBundle = nullptr;
    std::set<std::string> mFound;
};

}  // namespace

std::map<std::string, BundleSource> FindSources(const std::vector<fs::path>& assets) {
    Bundles bundles;
    for (const fs::path& root : assets)
        for (const auto& [folder, prefix] : kFolders) AddFolder(bundles, root / folder, prefix);
    BundleSource& packed = bundles[kPacked];
    packed.name = kPacked;
    for (const fs::path& root : assets)
        for (const fs::path& file : Entries(root / "packed")) AddFile(packed, file);

    for (auto& [unused, bundle] : bundles) AddSprites(bundle);
    References references(bundles, assets);
    for (auto& [unused, bundle] : bundles) references.Resolve(bundle);
    return bundles;
}
