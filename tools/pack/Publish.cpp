#include "Publish.h"

#include "Files.h"
#include "engine/system/BundleFile.h"
#include "startup/basics/Crc.h"

namespace fs = std::filesystem;

namespace {

struct Published {
    std::string name, bytes;
    bool isBundle;
    uint32_t hash;
};
using Files = std::vector<Published>;
const Files kNoCode;  // empty: native clients carry their code themselves; only its version is published

Published Make(std::string name, std::string bytes, bool isBundle) {
    const uint32_t hash = Crc::Crc32(bytes);
    return {std::move(name), std::move(bytes), isBundle, hash};
}

void AddFolder(Files& files, const fs::path& root, const fs::path& folder, bool bundles) {
    if (!fs::exists(folder)) return;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file())
            files.push_back(Make(fs::relative(entry.path(), root).generic_string(), ReadWhole(entry.path()), bundles));
}

// Refuses two names or two contents with one hash: clients know them by these 32 bits only.
void CheckHashes(const Files& files) {
    std::map<uint32_t, const Published*> names, contents;
    for (const Published& file : files) {
        const Published* other = names.emplace(Crc::Crc32(file.name), &file).first->second;
        if (other != &file) throw std::runtime_error("rename one of these: " + other->name + ", " + file.name);
        other = contents.emplace(file.hash, &file).first->second;
        if (other->bytes != file.bytes)
            throw std::runtime_error("change one of these a little: " + other->name + ", " + file.name);
    }
}

Files Resources(const fs::path& products) {
    const fs::path root = products / "RunTimeResources";
    Files files;
    AddFolder(files, root / "PC/StreamingAssets", root / "PC/StreamingAssets", true);
    AddFolder(files, root, root / "table", false);
    AddFolder(files, root, root / "skill", false);
    std::sort(files.begin(), files.end(),
              [](const Published& one, const Published& other) { return one.name < other.name; });
    CheckHashes(files);
    return files;
}

std::string FileList(const Files& files) {
    std::string list;
    Put(list, static_cast<int32_t>(files.size()));
    for (const Published& file : files) {
        Put(list, Crc::Crc32(file.name));
        Put(list, file.hash);
        Put(list, static_cast<uint8_t>(file.isBundle ? 1 : 0));
        // The size is at least one: a client adds the sizes up to see whether there is anything to fetch.
        Put(list, static_cast<uint16_t>(std::clamp<size_t>((file.bytes.size() + 1023) / 1024, 1, 65535)));
    }
    return list;
}

std::string VersionFile(const Release& release, uint32_t list) {
    std::string version;
    Put(version, release.major);
    Put(version, release.minor);
    Put(version, release.revision);
    Put(version, list);
    return version;
}

void WriteVersion(const fs::path& folder, const char* word, const Files& files, const Release& release,
                  const std::string& end) {
    const std::string list = FileList(files);
    const uint32_t id = Crc::Crc32(list);
    WriteChanged(folder / (std::to_string(id) + end), list);
    WriteChanged(folder / (std::to_string(Crc::Crc32(word)) + end),
                 VersionFile(release, id));  // written last: it names the list
}

std::string PackedResources(const fs::path& products, const fs::path& setting) {
    auto packed = engine::BundleFile::Parse(ReadWhole(products / "package/resources.ab"));
    if (!setting.empty()) {
        std::erase_if(packed.files, [](const auto& file) { return engine::AssetName(file.name) == "setting"; });
        packed.files.push_back({"setting.txt", ReadWhole(setting)});
    }
    return packed.Pack();
}

}  // namespace

void WritePackage(const fs::path& products, const Release& release, const fs::path& package) {
    const Files resources = Resources(products);
    fs::remove_all(package);
    for (const Published& file : resources)
        WriteChanged(package / (std::to_string(file.hash) + (file.isBundle ? "" : ".bytes")), file.bytes);
    WriteChanged(package / "resources.ab", PackedResources(products, release.setting));
    WriteVersion(package, "codeVersion", kNoCode, release, ".bytes");
    WriteVersion(package, "resVersion", resources, release, ".bytes");
    // Clients that never update look for the list under this name.
    WriteChanged(package / std::to_string(Crc::Crc32("resVersion")), FileList(resources));
}

void WriteUpdate(const fs::path& products, const Release& release, const fs::path& folder) {
    const Files resources = Resources(products);
    const fs::path target = folder / release.platform;
    for (const Published& file : resources) WriteChanged(target / std::to_string(file.hash), file.bytes);
    WriteVersion(target, "codeVersion", kNoCode, release, "");
    WriteVersion(target, "resVersion", resources, release, "");
}
