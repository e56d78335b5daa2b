#include "startup/bundles/ResourcesSystem.h"

#include "engine/system/Application.h"
#include "startup/GameSetup.h"
#include "startup/basics/Crc.h"
#include "startup/bundles/FileHelper.h"
#include "startup/bundles/PathHelper.h"
#include "startup/log/Logger.h"
#include "startup/update/UpdaterManager.h"

using VurBaseFramework::FileHelper;
using VurBaseFramework::PathHelper;

namespace {

// Reads little-endian numbers, whatever the machine's own order is.
class Reader {
public:
    explicit Reader(std::string_view bytes) : mBytes(bytes) {}
    template <class T>
    T Next() {
        uint64_t value = 0;
        for (size_t i = 0; i < sizeof(T); ++i) value |= uint64_t{static_cast<uint8_t>(mBytes[i])} << 8 * i;
        mBytes.remove_prefix(sizeof(T));
        return static_cast<T>(value);
    }
    size_t Left() const { return mBytes.size(); }

private:
    std::string_view mBytes;
};

}  // namespace

VersionData VersionData::LoadVersionData(std::string_view bytes) {
    constexpr size_t size = 10;
    VersionData data;
    if (bytes.size() < size) return data;
    // Refuses a text: the login page of some network may answer in the server's place. A version never reads as text.
    const auto isLetter = [](char letter) { return static_cast<unsigned char>(letter) >= ' ' || std::isspace(letter); };
    if (bytes.size() > size && std::ranges::all_of(bytes.substr(0, size), isLetter)) return data;
    Reader reader(bytes);
    data.major = reader.Next<uint8_t>();
    data.minor = reader.Next<uint8_t>();
    data.revision = reader.Next<int32_t>();
    data.ResDescCrc = reader.Next<uint32_t>();
    data.initalize = true;
    return data;
}

std::string VersionData::version() const { return engine::Format("{0}.{1}.{2}", major, minor, revision); }

std::optional<ResourcesSystem::ResList> ResourcesSystem::LoadResDescInfo(std::string_view bytes) {
    constexpr size_t entrySize = 11;
    if (bytes.empty()) {
        Logger::LogError("读取文件列表描述数据为空");
        return std::nullopt;
    }
    Reader reader(bytes);
    const int32_t count = bytes.size() < 4 ? -1 : reader.Next<int32_t>();
    if (count < 0 || static_cast<size_t>(count) > reader.Left() / entrySize) {
        Logger::LogError("读取文件列表描述错误. 数据不完整");
        return std::nullopt;
    }
    ResList list;
    for (int32_t i = 0; i < count; ++i) {
        const auto key = reader.Next<uint32_t>();
        ResInfo info;
        info.FileHash = reader.Next<uint32_t>();
        info.ResPos = reader.Next<uint8_t>() == 1 ? EResPos::StreamAsset : EResPos::Resource;
        info.ResSize = reader.Next<uint16_t>();
        if (!list.Add(key, info)) Logger::LogErrorFormat("读取文件列表描述错误. 存在相同的 hashKey = {0}", key);
    }
    return list;
}

ResourcesSystem::ResList& ResourcesSystem::Installed() {
    static ResList list;
    return list;
}

void ResourcesSystem::Install(ResList list) { Installed() = std::move(list); }

void ResourcesSystem::LoadInnerRes() {
    const std::string name = FileHelper::ResVersionFile();
    const auto bytes = engine::Application::Fetch(PathHelper::AppStreamAssetsPath() + "/" + name);
    if (!bytes) return Logger::LogErrorFormat("加载文件列表信息文件 {0} 失败！", name);
    if (auto list = LoadResDescInfo(*bytes)) Install(std::move(*list));
}

void ResourcesSystem::Init() {
    const GameSetup& setup = GameSetup::instance();
    if (!setup.IsPublish) return;
    if (setup.IsResUpdate)
        Install(VurBaseFramework::UpdaterManager::Instance().ResInfoDict());
    else
        LoadInnerRes();
}

ResourcesSystem::ResInfo ResourcesSystem::FindResInfo(const std::string& fileName) {
    if (const ResInfo* found = Installed().Find(Crc::Crc32(fileName))) return *found;
    Logger::LogErrorFormat("资源系统找不到资源 -> {0}", fileName);
    return {};
}
