#include "startup/log/LogFile.h"

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

void LogFile::Append(const std::string& line, const std::string& stack) {
    const std::lock_guard lock(mLock);
    std::ofstream file(mPath, std::ios::binary | std::ios::app);
    file << line << "\r\n" << stack << "\r\n";
    if (!file || static_cast<uintmax_t>(file.tellp()) < 2 * mMost) return;
    file.close();
    Shorten(mPath);
}

void LogFile::Shorten(const std::string& path) const {
    std::error_code none;
    const uintmax_t size = fs::file_size(path, none);
    if (none || size <= mMost) return;
    std::string end(mMost, 0);
    std::ifstream file(path, std::ios::binary);
    file.seekg(static_cast<std::streamoff>(size - mMost));
    if (file.read(end.data(), static_cast<std::streamsize>(mMost))) std::ofstream(path, std::ios::binary) << end;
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
    target.close();
    Shorten(path);
    return true;
}
