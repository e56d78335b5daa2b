#pragma once
#include <set>

#include "startup/bundles/ResourcesSystem.h"
#include "startup/update/WebRequestAsync.h"

namespace VurBaseFramework {

// Brings one part of the client, its code or its resources, to the state of the update server. A file stands in the
// update folder whole or not at all: an update that was cut off goes on where it stopped. The hashes that name files
// may be checksums: downloads are checked against them until an undamaged file doesn't match.
class UpdaterBase {
public:
    // Thrown when the server has another major version: this client cannot update itself.
    struct NewClientNeeded {};

    virtual ~UpdaterBase();
    // Runs the update, and ends when every file is in place. Fails with NewClientNeeded or std::runtime_error.
    engine::Task<> Run();
    void Update();
    virtual int Progress() const = 0;  // percent
    // Returns the names of the files in the update folder that the installed version needs.
    const std::set<std::string>& Needed() const { return mNeeded; }

protected:
    // Where the file list came from.
    enum class EPosType { ApkInner, Local, Server };

    virtual std::string VersionFile() const = 0;
    // Reads a file list and downloads the files that are missing.
    virtual engine::Task<> LoadDescribe(std::string bytes, EPosType source) = 0;

    // Waits for the next Update, or for ever when the updater is destroyed.
    engine::Task<> NextUpdate() { return mPause.emplace().GetTask(); }
    engine::Task<std::string> Download(std::string name, int tries = 1);
    // Downloads a stored copy into the update folder.
    engine::Task<std::string> DownloadCopy(uint32_t hash);
    void Need(uint32_t hash) { mNeeded.insert(std::to_string(hash)); }
    static void Save(std::string_view bytes, const std::string& name);
    // Read a file of the update folder or of the package; return none when there is no such file.
    static std::optional<std::string> ReadLocal(const std::string& name);
    static std::optional<std::string> ReadPackaged(const std::string& name);
    static std::string LocalPath(const std::string& name);
    // Whether the update folder has this copy, and has it undamaged.
    bool IsLocal(uint32_t hash) const;
    const VersionData& ApkVersion() const { return mApkVersionData; }

private:
    Pooled<WebRequestAsync> mWebRequestAsync;
    VersionData mServerVersionData, mLocalVersionData, mApkVersionData;
    std::optional<engine::Completion<>> mPause;
    bool mAreChecksums = true;  // whether hashes may be checksums of the contents
    std::set<std::string> mNeeded;
};

}  // namespace VurBaseFramework
