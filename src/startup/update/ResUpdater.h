#pragma once
#include "startup/update/UpdaterBase.h"

namespace VurBaseFramework {

// Downloads every data file and bundle that differs from the package's and is not in the update folder yet.
class ResUpdater final : public UpdaterBase {
public:
    std::function<void()> OnBegin, OnProgress;  // called when downloads begin, and after each download

    int Progress() const override;
    // Returns the new file list, in which the files of the update folder are marked.
    const ResourcesSystem::ResList& ResInfoDict() const { return mResInfoDict; }

private:
    std::string VersionFile() const override;
    engine::Task<> LoadDescribe(std::string bytes, EPosType source) override;
    engine::Task<> MarkChanged();
    engine::Task<> DownloadResList();

    ResourcesSystem::ResList mResInfoDict;
    std::vector<ResourcesSystem::ResInfo> mBeDownload;
    int64_t mTotalSize = 1, mDownloadedSize = 0;  // kilobytes
};

}  // namespace VurBaseFramework
