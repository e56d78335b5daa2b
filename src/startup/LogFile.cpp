#include "startup/LogFile.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

void LogFile::Append(const std::string& line, const std::string& stack) {
    const std::lock_guard lock(mLock);
    std::ofstream(mPath, std::ios::binary | std::ios::app) << line << "\r\n" << stack << "\r\n";
}

bool LogFile::MoveTo(const std::string& path) {
    const std::lock_guard lock(mLock);
    std::error_code none;
    if (!fs::exists(mPath, none)) return fs::exists(path, none);
    if (!fs::exists(path, none)) {
        fs::rename(mPath, path, none);
        return !none;
    }
    std::ofstream target(path, std::ios::binary | std::ios::app);
    target << std::ifstream(mPath, std::ios::binary).rdbuf();
    if (target.flush()) fs::remove(mPath, none);
    return true;
}
