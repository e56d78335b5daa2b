#pragma once
#include "standard.h"

namespace engine {

// Locks a file as long as this object exists: other programs that lock the file wait. So it can be read, changed and
// written without a change by others in between. Where the system cannot lock files, nobody waits.
class FileLock {
public:
    explicit FileLock(const std::string& path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    FileLock& operator=(const FileLock&) = delete;

private:
    int mFile;
};

}  // namespace engine
