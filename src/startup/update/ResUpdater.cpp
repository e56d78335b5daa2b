#include "startup/update/ResUpdater.h"

#include "startup/bundles/FileHelper.h"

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
    co_await MarkChanged();
    if (!mBeDownload.empty()) co_await DownloadResList();
}

// Finds the files to download, a hundredth of a second in each frame. Damaged copies of earlier updates are found, too.
engine::Task<> ResUpdater::MarkChanged() {
    using Clock = std::chrono::steady_clock;
    constexpr auto share = std::chrono::milliseconds(10);  // the part of each frame that the search takes
    const auto bytes = ReadPackaged(std::to_string(ApkVersion().ResDescCrc));
    const auto packaged = ResourcesSystem::LoadResDescInfo(bytes.value_or(""));
    if (!packaged) throw std::runtime_error("the package lacks its file list");
    auto pause = Clock::now() + share;
    for (auto& [key, info] : mResInfoDict) {
        const ResourcesSystem::ResInfo* before = packaged->Find(key);
        if (before && before->FileHash == info.FileHash) continue;
        info.ResPos = ResourcesSystem::EResPos::Persistent;
        Need(info.FileHash);
        if (Clock::now() > pause) {
            co_await NextUpdate();
            pause = Clock::now() + share;
        }
        if (IsLocal(info.FileHash)) continue;
        mBeDownload.push_back(info);
        mTotalSize += info.ResSize;
    }
}

// Downloads the changed files. The smallest comes first: it shows whether hashes are checksums of the contents. If they
// are not, the copies in the update folder count as good.
engine::Task<> ResUpdater::DownloadResList() {
    if (OnBegin) OnBegin();
    std::ranges::stable_sort(mBeDownload, {}, &ResourcesSystem::ResInfo::ResSize);
    for (const ResourcesSystem::ResInfo& info : mBeDownload) {
        if (!IsLocal(info.FileHash)) co_await DownloadCopy(info.FileHash);  // several names may share one copy
        mDownloadedSize += info.ResSize;
        if (OnProgress) OnProgress();
    }
}

}  // namespace VurBaseFramework
