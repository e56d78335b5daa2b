#include "element/bridge/ElementFiles.h"

#include <filesystem>

#include "element/core/ElementFile.h"
#include "engine/Asset.h"
#include "engine/Lower.h"
#include "engine/system/Application.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "engine/system/Sha1.h"
#include "login/Download.h"
#include "startup/GameSetup.h"
#include "startup/log/Logger.h"

namespace ElementFramework::ElementFiles {

namespace {

constexpr const char *kList = "SN.txt", *kBundle = "elements";
// Limits in bytes and files: loading more would stall the game.
constexpr size_t kLargest = 8 << 20, kLongestList = 64 << 10, kMostFiles = 500;

// Returns a fetched file's path, in a folder that holds nothing else: it cannot overwrite the application's files.
std::string PathOf(const std::string& name) { return engine::Application::PersistentDataPath() + "/elements/" + name; }

bool IsInside(const std::string& name) {
    const std::filesystem::path path(name);
    return !name.empty() && path.is_relative() && name.find('\\') == std::string::npos &&
           std::ranges::none_of(path, [](const auto& step) { return step == ".." || step == "."; });
}

engine::Task<std::optional<std::string>> Fetch(std::string name) {
    constexpr int kPatience = 20;  // seconds until a download is given up
    return VurHotfixRunTime::Download(GameSetup::instance().UpdateUrl + name, kPatience);
}

// Writes a fetched file. Returns false and logs the error when that fails.
bool SaveFile(const std::string& name, std::string_view bytes) {
    try {
        engine::WriteFile(PathOf(name), bytes);
        return true;
    } catch (const std::exception& error) {
        Logger::LogError(error.what());
        return false;
    }
}

}  // namespace

std::optional<std::string> LoadFile(std::string name, From from) {
    name = engine::Lower(name);
    if (!IsInside(name)) return std::nullopt;
    if (auto brought = from == From::Anywhere ? engine::ReadFile(PathOf(name)) : std::nullopt) return brought;
    const std::string asset = std::filesystem::path(name).stem();
    const VurHotfixFramework::HeldBundle bundle(EABType::Misc, kBundle);
    const auto* packaged = bundle.FindAsset<engine::TextAsset>(asset);
    return packaged ? std::optional(packaged->text) : std::nullopt;
}

engine::Task<VurHotfixFramework::HeldBundle> Packaged() {
    return VurHotfixFramework::HeldBundle::Load(EABType::Misc, kBundle);
}

bool LoadElement(const std::string& name, From from) {
    try {
        const auto file = LoadFile(name, from);
        if (!file) throw std::runtime_error("there is no such file");
        const bool isPlain = file->starts_with('[') || file->starts_with('{');
        isPlain ? ElementFile::Load(*file) : ElementFile::LoadPacked(*file);
        return true;
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("{0}: {1}", name, error.what());
        return false;
    }
}

std::function<std::optional<std::string>(const std::string& name)> Scripts(From from) {
    std::map<std::string, std::string> packed;
    try {
        if (const auto archive = LoadFile("script.zip", from))
            for (engine::BundleFile::File& file : engine::BundleFile::Unpack(*archive, kLargest))
                if (!file.bytes.empty()) packed[engine::Lower(file.name)] = std::move(file.bytes);
    } catch (const std::runtime_error& error) {
        Logger::LogError(std::string("script.zip: ") + error.what());
    }
    return [packed = std::move(packed), from](const std::string& name) {
        const auto found = packed.find(engine::Lower("Script/" + name + ".lua"));
        return found != packed.end() ? std::optional(found->second) : LoadFile(name + ".lua", from);
    };
}

engine::Task<> Update() {
    const auto list = co_await Fetch(kList);
    if (!list) co_return;
    for (const Listed& file : ReadList(*list)) {
        const auto kept = engine::ReadFile(PathOf(file.name));
        if (kept && engine::Sha1(*kept) == file.hash) continue;
        const auto brought = co_await Fetch(file.address);
        const bool isWhole = brought && brought->size() <= kLargest && engine::Sha1(*brought) == file.hash;
        if (!isWhole || !SaveFile(file.name, *brought))
            Logger::LogWarningFormat("the element file {0} did not arrive", file.name);
    }
}

std::vector<Listed> ReadList(std::string_view list) {
    std::vector<Listed> files;
    std::istringstream lines{std::string(list.substr(0, kLongestList))};
    for (std::string line; files.size() < kMostFiles && std::getline(lines, line);) {
        const size_t end = line.find('=');
        if (end == std::string::npos) continue;
        Listed file{engine::Lower(line.substr(0, end)), "", line.substr(0, end)};
        for (const char letter : line.substr(end + 1)) {
            if (std::isalnum(static_cast<unsigned char>(letter)))
                file.hash += static_cast<char>(std::toupper(static_cast<unsigned char>(letter)));
            else if (!file.hash.empty())
                break;
        }
        if (IsInside(file.name) && !file.hash.empty()) files.push_back(std::move(file));
    }
    return files;
}

}  // namespace ElementFramework::ElementFiles
