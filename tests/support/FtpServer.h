#pragma once
#include <atomic>
#include <set>
#include <thread>

#include "support/LoopbackServer.h"

// A small FTP server for tests: one client at a time, passive mode, folders and files in memory.
class FtpServer {
public:
    FtpServer(std::string user, std::string password);
    ~FtpServer();
    // Sets the folder where clients stand after their login: "/" by default.
    void SetHome(std::string folder);
    std::string Host() const { return "127.0.0.1:" + std::to_string(mControl.Port()); }

    std::map<std::string, std::string> Files() const;
    std::set<std::string> Folders() const;
    void Put(const std::string& path, std::string bytes);
    void RefuseUploads(bool refuse) { mRefuse = refuse; }
    // Sets an action that runs while an upload arrives.
    void OnUpload(std::function<void()> action);

private:
    class Session;
    std::string Home() const;

    const std::string mUser, mPassword;
    mutable std::mutex mLock;
    std::map<std::string, std::string> mFiles;
    std::set<std::string> mFolders{"/"};
    std::function<void()> mOnUpload;
    std::string mHome = "/";
    std::atomic<bool> mRefuse = false, mEnding = false;
    LoopbackServer mControl;
    std::thread mServing;
};
