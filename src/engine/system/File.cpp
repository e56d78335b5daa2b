#include "engine/system/File.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

namespace engine {

namespace {

[[noreturn]] void Fail(const std::string& path) {
    throw std::runtime_error("cannot write " + path + ": " + std::strerror(errno));
}

void WriteAll(int file, std::string_view bytes, const std::string& path) {
    while (!bytes.empty()) {
        const ssize_t written = ::write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) Fail(path);
        bytes.remove_prefix(static_cast<size_t>(written));
    }
    if (::fsync(file) != 0) Fail(path);
}

// Writes the folder itself to the disk: else a power cut may lose the file's new name.
void SyncFolder(const std::filesystem::path& folder) {
    const int opened = ::open(folder.c_str(), O_RDONLY);
    if (opened < 0) return;
    ::fsync(opened);
    ::close(opened);
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    std::error_code none;
    if (!std::filesystem::is_regular_file(path, none)) return std::nullopt;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string bytes(static_cast<size_t>(file.tellg()), '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))) return std::nullopt;
    return bytes;
}

void WriteFile(const std::string& path, std::string_view bytes) {
    const std::filesystem::path folder = std::filesystem::absolute(path).parent_path();
    std::error_code failed;
    std::filesystem::create_directories(folder, failed);
    const std::string temporary = path + ".tmp";  // a file that a crash left behind is written over
    const int file = ::open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0) Fail(path);
    try {
        WriteAll(file, bytes, path);
        if (::rename(temporary.c_str(), path.c_str()) != 0) Fail(path);
    } catch (...) {
        ::close(file);
        ::unlink(temporary.c_str());
        throw;
    }
    ::close(file);
    SyncFolder(folder);
}

}  // namespace engine
