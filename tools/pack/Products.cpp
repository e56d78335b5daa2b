#include "Products.h"

#include <atomic>
#include <fstream>
#include <sstream>
#include <thread>

#include "Pictures.h"
#include "Skills.h"
#include "Sounds.h"
#include "Sources.h"

namespace fs = std::filesystem;

namespace {

using Bundles = std::map<std::string, BundleSource>;
using Json = nlohmann::json;

constexpr const char* kBundles = "RunTimeResources/PC/StreamingAssets";
constexpr const char* kMemory = ".packed";  // this file keeps a stamp for every bundle, a line each

fs::path Target(const fs::path& products, const std::string& bundle) {
    return bundle == "resources.ab" ? products / "package" / bundle : products / kBundles / bundle;
}

// Returns a stamp, which changes when the bundle's files, its dependencies or the packer itself change.
std::string Stamp(const BundleSource& bundle) {
    std::ostringstream stamp;
    const auto add = [&stamp](const fs::path& path) {
        stamp << path.string() << ' ' << fs::file_size(path) << ' '
              << fs::last_write_time(path).time_since_epoch().count() << ' ';
    };
    static const fs::path self = fs::read_symlink("/proc/self/exe");
    add(self);
    for (const SourceFile& file : bundle.files) add(file.path);
    for (const fs::path& path : bundle.sprites) add(path);
    for (const std::string& name : bundle.dependencies) stamp << name << ' ';
    return std::to_string(std::hash<std::string>()(stamp.str()));
}

Json SpritesOf(const BundleSource& bundle) {
    Json sprites = Json::object();
    for (const fs::path& path : bundle.sprites) {
        const Json all = Json::parse(ReadWhole(path));
        for (const auto& [name, about] : all.items())
            if (bundle.Holds(name)) sprites.emplace(name, about);
    }
    return sprites;
}

std::string Pack(const BundleSource& source) {
    engine::BundleFile bundle{source.name, source.isScene, source.dependencies, {}};
    for (const SourceFile& file : source.files) bundle.files.push_back({file.name, ReadWhole(file.path)});
    for (auto& file : bundle.files) {
        if (!file.name.ends_with(".sound")) continue;
        file = {engine::AssetName(file.name) + ".ogg", RenderSound(file.bytes)};
    }
    Json sprites = SpritesOf(source);
    PreparePictures(bundle.files, sprites);
    if (!sprites.empty()) bundle.files.push_back({"sprites.json", sprites.dump()});
    return bundle.Pack();
}

// Finds the direct and indirect dependencies of a bundle, each after those that it needs itself.
void Collect(const Bundles& bundles, const std::string& name, std::set<std::string>& path,
             std::vector<std::string>& found) {
    if (!path.insert(name).second) throw std::runtime_error("bundles need each other in a circle: " + name);
    for (const std::string& dependency : bundles.at(name).dependencies) {
        Collect(bundles, dependency, path, found);
        if (std::find(found.begin(), found.end(), dependency) == found.end()) found.push_back(dependency);
    }
    path.erase(name);
}

void WriteManifest(const Bundles& bundles, const fs::path& products) {
    Json all = Json::object();
    for (const auto& [name, bundle] : bundles) {
        std::set<std::string> path;
        std::vector<std::string> found;
        Collect(bundles, name, path, found);
        if (name != "resources.ab") all[name] = found;
    }
    const engine::BundleFile manifest{
        "StreamingAssets", false, {}, {{"AssetBundleManifest.manifest.json", all.dump()}}};
    WriteChanged(Target(products, manifest.name), manifest.Pack());
}

std::map<std::string, std::string> ReadMemory(const fs::path& path) {
    std::map<std::string, std::string> memory;
    std::ifstream file(path);
    for (std::string name, stamp; file >> stamp && std::getline(file >> std::ws, name);) memory[name] = stamp;
    return memory;
}

void WriteAll(const std::vector<const BundleSource*>& changed, const fs::path& products) {
    std::atomic<size_t> next = 0;
    std::mutex lock;
    std::string failure;
    const auto work = [&] {
        for (size_t index; (index = next++) < changed.size();) {
            try {
                WriteChanged(Target(products, changed[index]->name), Pack(*changed[index]));
            } catch (const std::exception& error) {
                const std::lock_guard guard(lock);
                failure += changed[index]->name + ": " + error.what() + "\n";
            }
        }
    };
    std::vector<std::thread> threads;
    for (unsigned count = std::min<size_t>(std::thread::hardware_concurrency(), changed.size()); count > 0; --count)
        threads.emplace_back(work);
    for (std::thread& thread : threads) thread.join();
    if (!failure.empty()) throw std::runtime_error(failure);
}

void WriteSkills(const fs::path& assets, const fs::path& products) {
    for (const auto& [id, bytes] : ReadSkills(assets))
        WriteChanged(products / ("RunTimeResources/skill/" + std::to_string(id) + ".bytes"), bytes);
}

}  // namespace

size_t PackBundles(const std::vector<fs::path>& assets, const fs::path& products) {
    const Bundles bundles = FindSources(assets);
    const auto before = ReadMemory(products / kMemory);
    std::vector<const BundleSource*> changed;
    std::string memory;
    for (const auto& [name, bundle] : bundles) {
        const std::string stamp = Stamp(bundle);
        const auto known = before.find(name);
        if (known == before.end() || known->second != stamp || !fs::exists(Target(products, name)))
            changed.push_back(&bundle);
        memory += stamp + " " + name + "\n";
    }
    for (const auto& [name, unused] : before)
        if (!bundles.contains(name)) fs::remove(Target(products, name));

    if (!changed.empty()) fs::remove(products / kMemory);  // after a stop half-way, everything is packed anew
    WriteAll(changed, products);
    WriteManifest(bundles, products);
    for (const fs::path& folder : assets) WriteSkills(folder, products);
    WriteChanged(products / kMemory, memory);
    return changed.size();
}
