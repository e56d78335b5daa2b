#pragma once
#include "startup/log/Logger.h"

// Writes the run's log to a file, until the file is taken away to be sent. Of a very long log the end is kept.
class LogFile final : public IBaseLogger {
public:
    explicit LogFile(std::string path, uintmax_t most = 4 << 20) : mPath(std::move(path)), mMost(most) {}
    void Log(const std::string& line) override { Append(line, {}); }
    void LogWarning(const std::string& line) override { Append(line, {}); }
    // Writes an error with the functions that led there.
    void LogError(const std::string& line) override { Append(line, Logger::GetStack()); }

    // Moves what was written so far to the end of another file; later lines begin a new one. Returns false when neither
    // file exists.
    bool MoveTo(const std::string& path);

private:
    // Ignores errors of the file, so that logging never fails.
    void Append(const std::string& line, const std::string& stack);
    void Shorten(const std::string& path) const;

    std::mutex mLock;
    std::string mPath;
    const uintmax_t mMost;  // the file's largest size in bytes
};
