#pragma once
#include "standard.h"

namespace engine {

// While it stands, whoever else locks the same file waits, other programs too: to read, change and write it in one go.
// Where nothing can be locked, nobody waits.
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
