#pragma once
#include "standard.h"

namespace engine {

// Locks a file as long as the lock exists: whoever else locks it waits, other programs too. So the file can be read,
// changed and written in one go. Where nothing can be locked, nobody waits.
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
