#pragma once
#include <atomic>
#include <thread>

#include "standard.h"

class LogFile;

// Sends the run's log to an FTP server, into a folder named after the character. Encrypts the connection whenever the
// server can; with enableSsl it refuses an unencrypted one.
class FtpHelper {
public:
    struct Options {
        std::string proxy;
        bool enableSsl = false, useBinary = true, usePassive = true;
    };
    FtpHelper(std::string host, std::string username, std::string password, Options options);
    FtpHelper(std::string host, std::string username, std::string password)
        : FtpHelper(std::move(host), std::move(username), std::move(password), Options()) {}
    ~FtpHelper();  // ends a running upload

    const std::string& Host() const { return mHost; }
    const std::string& RemotePath() const { return mRemotePath; }
    // Sets the server's folder for uploads and downloads; "logs/" becomes "/logs/".
    void SetRemotePath(std::string_view path);

    // Begins to write the log to a file, which Upload sends.
    void Attach();
    // Sends what was logged so far in the background; a failed upload is sent with the next one. Does nothing before
    // Attach. The game calls it when the character's data arrive.
    void Upload(const std::string& characterName);

    bool Upload(const std::string& localFile, const std::string& remoteFile);
    // Downloads only what the local file does not hold yet.
    bool Download(const std::string& remoteFile, const std::string& localFile);
    bool FtpMakeDir(const std::string& folder);

    // Compress a file into another; throw std::runtime_error when either cannot be read or written.
    static void CompressFile(const std::string& source, const std::string& destination);  // gzip format
    // Writes one LZMA stream: five bytes of coder properties, the length as 64 bits, the data.
    static void CompressFileLZMA(const std::string& source, const std::string& destination);

private:
    class Connection;
    std::string UrlCombine(std::string_view file) const;
    void SendLog(const std::string& folder, const std::string& remoteFile);

    std::string mHost, mUsername, mPassword, mRemotePath = "/";
    Options mOptions;
    std::shared_ptr<LogFile> mLog;
    std::string mFolder;  // the folder of the local files
    std::atomic<bool> mSending = false, mEnding = false;
    std::thread mSender;
};
