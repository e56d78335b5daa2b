#include "engine/system/FileLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

namespace engine {

// Locks "PATH.lock" instead of the file itself, which is replaced each time it is written.
FileLock::FileLock(const std::string& path) {
    std::error_code failed;
    std::filesystem::create_directories(std::filesystem::absolute(path).parent_path(), failed);
    mFile = ::open((path + ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    while (mFile >= 0 && ::flock(mFile, LOCK_EX) != 0 && errno == EINTR) {
    }
}

FileLock::~FileLock() {
    if (mFile >= 0) ::close(mFile);
}

}  // namespace engine
