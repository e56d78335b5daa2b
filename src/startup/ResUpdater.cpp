#include "startup/ResUpdater.h"

#include "startup/FileHelper.h"

namespace VurBaseFramework {

std::string ResUpdater::VersionFile() const { return FileHelper::ResVersionFile(); }

int ResUpdater::Progress() const {
    return static_cast<int>(static_cast<float>(mDownloadedSize) * 100 / static_cast<float>(mTotalSize));
}

engine::Task<> ResUpdater::LoadDescribe(std::string bytes, EPosType source) {
    auto list = ResourcesSystem::LoadResDescInfo(bytes);
    if (!list) throw std::runtime_error("the file list is damaged");
    mResInfoDict = std::move(*list);
    if (source == EPosType::ApkInner) co_return;
    MarkChanged();
    if (!mBeDownload.empty()) co_await DownloadResList();
}

void ResUpdater::MarkChanged() {
    const auto bytes = ReadPackaged(std::to_string(ApkVersion().ResDescCrc));
    const auto packaged = ResourcesSystem::LoadResDescInfo(bytes.value_or(""));
    if (!packaged) throw std::runtime_error("the package lacks its file list");
    for (auto& [key, info] : mResInfoDict) {
        const ResourcesSystem::ResInfo* before = packaged->Find(key);
        if (before && before->FileHash == info.FileHash) continue;
        info.ResPos = ResourcesSystem::EResPos::Persistent;
        if (IsLocal(info.FileHash)) continue;
        mBeDownload.push_back(info);
        mTotalSize += info.ResSize;
    }
}

engine::Task<> ResUpdater::DownloadResList() {
    if (OnBegin) OnBegin();
    for (const ResourcesSystem::ResInfo& info : mBeDownload) {
        // Files of the same content share one copy.
        if (!IsLocal(info.FileHash)) co_await DownloadCopy(info.FileHash);
        mDownloadedSize += info.ResSize;
        if (OnProgress) OnProgress();
    }
}

}  // namespace VurBaseFramework
