#include "startup/update/UpdaterBase.h"

#include <filesystem>

#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "startup/Game.h"
#include "startup/GameSetup.h"
#include "startup/basics/Crc.h"
#include "startup/bundles/PathHelper.h"

namespace VurBaseFramework {

engine::Task<> UpdaterBase::Run() {
    mNeeded = {VersionFile()};
    const std::string version = co_await Download(VersionFile());
    mServerVersionData = VersionData::LoadVersionData(version);
    mApkVersionData = VersionData::LoadVersionData(ReadPackaged(VersionFile()).value_or(""));
    mLocalVersionData = VersionData::LoadVersionData(ReadLocal(VersionFile()).value_or(""));
    if (!mServerVersionData.initalize || !mApkVersionData.initalize)
        throw std::runtime_error("加载code的Version:" + VersionFile() + "失败");
    if (mServerVersionData.major != mApkVersionData.major) throw NewClientNeeded();

    const uint32_t wanted = mServerVersionData.ResDescCrc;
    Need(wanted);
    const std::optional<std::string> kept = ReadLocal(std::to_string(wanted));
    if (kept && mApkVersionData.ResDescCrc == wanted) {
        const auto packaged = ReadPackaged(std::to_string(wanted));
        if (!packaged) throw std::runtime_error("the package lacks its file list");
        co_await LoadDescribe(*packaged, EPosType::ApkInner);
    } else if (kept && mLocalVersionData.ResDescCrc == wanted && Crc::Crc32(*kept) == wanted) {
        co_await LoadDescribe(*kept, EPosType::Local);
    } else {
        const std::string list = co_await Download(std::to_string(wanted));
        mAreChecksums = Crc::Crc32(list) == wanted;
        co_await LoadDescribe(list, EPosType::Server);
        Save(list, std::to_string(wanted));
        Save(version, VersionFile());  // saved last: an update cut off before this begins with the server's list again
    }
}

UpdaterBase::~UpdaterBase() {
    if (const auto pause = std::exchange(mPause, std::nullopt)) pause->Abandon();
}

void UpdaterBase::Update() {
    if (const auto pause = std::exchange(mPause, std::nullopt)) pause->Set();
    if (mWebRequestAsync) mWebRequestAsync->Update();
}

engine::Task<std::string> UpdaterBase::Download(std::string name, int tries) {
    const std::string url = GameSetup::instance().UpdateUrl + engine::Application::Platform() + "/" + name;
    mWebRequestAsync = Game::ObjectPool().Fetch<WebRequestAsync>();
    const bool succeeded = co_await mWebRequestAsync->DownloadAsync(url);
    const auto request = std::move(mWebRequestAsync);
    if (succeeded) co_return request->Body();
    if (tries == 1) throw std::runtime_error(url + ": " + request->Error());
    co_return co_await Download(name, tries - 1);
}

// Downloads a copy. Bytes that don't fit the hash are damaged, unless a second download brings the same bytes.
engine::Task<std::string> UpdaterBase::DownloadCopy(uint32_t hash) {
    const std::string name = std::to_string(hash);
    std::string bytes = co_await Download(name, 2);  // one that breaks off shall not end the whole update
    if (IsWebPage(bytes) && Crc::Crc32(bytes) != hash) throw std::runtime_error("a web page came in place of " + name);
    if (mAreChecksums && Crc::Crc32(bytes) != hash) {
        const std::string first = std::exchange(bytes, co_await Download(name));
        mAreChecksums = Crc::Crc32(bytes) == hash;
        if (!mAreChecksums && bytes != first) throw std::runtime_error("the server's copy of " + name + " is damaged");
    }
    Save(bytes, name);
    co_return bytes;
}

void UpdaterBase::Save(std::string_view bytes, const std::string& name) { engine::WriteFile(LocalPath(name), bytes); }

std::optional<std::string> UpdaterBase::ReadLocal(const std::string& name) { return engine::ReadFile(LocalPath(name)); }

std::optional<std::string> UpdaterBase::ReadPackaged(const std::string& name) {
    return engine::Application::Fetch(PathHelper::AppStreamAssetsPath() + "/" + name + ".bytes");
}

std::string UpdaterBase::LocalPath(const std::string& name) { return PathHelper::AppHotfixResPath() + "/" + name; }

bool UpdaterBase::IsLocal(uint32_t hash) const {
    if (!mAreChecksums) {
        std::error_code none;
        return std::filesystem::is_regular_file(LocalPath(std::to_string(hash)), none);
    }
    const auto kept = ReadLocal(std::to_string(hash));
    return kept && Crc::Crc32(*kept) == hash;
}

}  // namespace VurBaseFramework
