#pragma once
#include "startup/ResourcesSystem.h"
#include "startup/WebRequestAsync.h"

namespace VurBaseFramework {

// Brings one part of the client, its code or its resources, to the state of the update server. Every file is checked
// against the checksum that names it, and stands in the update folder whole or not at all: an update that was cut off
// goes on where it stopped.
class UpdaterBase {
public:
    // The server's major version is another one: this client cannot update itself.
    struct NewClientNeeded {};

    virtual ~UpdaterBase() = default;
    // Ends when everything is in place. Fails with NewClientNeeded or std::runtime_error.
    engine::Task<> Run();
    void Update();
    virtual int Progress() const = 0;  // percent

protected:
    // Where the file list came from.
    enum class EPosType { ApkInner, Local, Server };

    virtual std::string VersionFile() const = 0;
    // Brings what the list names.
    virtual engine::Task<> LoadDescribe(std::string bytes, EPosType source) = 0;

    engine::Task<std::string> Download(std::string name);
    // A stored copy into the update folder.
    engine::Task<std::string> DownloadCopy(uint32_t crc);
    static void Save(std::string_view bytes, const std::string& name);
    // Of the update folder and of the package; none when there is no such file.
    static std::optional<std::string> ReadLocal(const std::string& name);
    static std::optional<std::string> ReadPackaged(const std::string& name);
    static std::string LocalPath(const std::string& name);
    static bool IsLocal(uint32_t crc);
    const VersionData& ApkVersion() const { return mApkVersionData; }

private:
    Pooled<WebRequestAsync> mWebRequestAsync;
    VersionData mServerVersionData, mLocalVersionData, mApkVersionData;
};

}  // namespace VurBaseFramework
