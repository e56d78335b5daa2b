#pragma once
#include <set>

#include "support/LoopbackServer.h"

namespace support {

// A small FTP server for tests: keeps folders and files in memory, speaks passive mode only.
class FtpServer {
public:
    FtpServer(std::string user, std::string password);
    std::string Host() const { return "127.0.0.1:" + std::to_string(mServer.Port()); }

    std::map<std::string, std::string> Files() const;
    std::set<std::string> Folders() const;
    void Put(const std::string& path, std::string bytes);
    void RefuseUploads(bool refuse);
    // Runs while an upload arrives.
    void OnUpload(std::function<void()> action);

private:
    class Session;

    std::string mUser, mPassword;
    mutable std::mutex mLock;
    std::map<std::string, std::string> mFiles;
    std::set<std::string> mFolders{"/"};
    bool mRefuse = false;
    std::function<void()> mOnUpload;
    LoopbackServer mServer;  // last: it ends before what its threads use
};

}  // namespace support
