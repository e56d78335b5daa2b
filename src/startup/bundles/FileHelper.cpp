#include "startup/bundles/FileHelper.h"

#include "engine/Format.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "startup/GameSetup.h"
#include "startup/basics/Crc.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/log/Logger.h"

namespace VurBaseFramework {

namespace {

std::optional<Bytes> AsBytes(const std::optional<std::string>& text) {
    if (!text) return std::nullopt;
    return Bytes(text->begin(), text->end());
}

}  // namespace

std::optional<Bytes> FileHelper::LoadBytesFile(const std::string& fileName, EBytesFileType kind) {
    const std::string name = PathHelper::GetBytesFileFoldNameByType(kind) + "/" + fileName;
    if (!GameSetup::instance().IsPublish)
        return AsBytes(engine::ReadFile(engine::Format("{0}/{1}", PathHelper::RunTimeResPath(), name)));

    const ResourcesSystem::ResInfo found = ResourcesSystem::FindResInfo(name);
    switch (found.ResPos) {
        case ResourcesSystem::EResPos::Persistent:
            return AsBytes(engine::ReadFile(PathHelper::AppHotfixResPath() + "/" + found.FileHashStr()));
        case ResourcesSystem::EResPos::StreamAsset:
            Logger::LogError("资源定位错误. bytes文件不可能出现在StreamAsset位置.");
            return std::nullopt;
        case ResourcesSystem::EResPos::Resource: break;
    }
    auto bytes = engine::Application::Fetch(PathHelper::AppStreamAssetsPath() + "/" + found.FileHashStr() + ".bytes");
    if (!bytes) Logger::LogErrorFormat("加载bytes文件 {0} 失败.", found.FileHashStr());
    return AsBytes(bytes);
}

Bytes FileHelper::ReadFile(const std::string& path) {
    auto bytes = AsBytes(engine::ReadFile(path));
    if (!bytes) throw std::runtime_error("cannot read " + path);
    return std::move(*bytes);
}

void FileHelper::WriteFile(const std::string& path, std::span<const uint8_t> bytes) {
    engine::WriteFile(path, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

std::string FileHelper::ResVersionFile() { return std::to_string(Crc::Crc32("resVersion")); }
std::string FileHelper::CodeVersionFile() { return std::to_string(Crc::Crc32("codeVersion")); }

}  // namespace VurBaseFramework
