#include "engine/HeldBytes.h"

#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

std::optional<HeldBytes> HeldBytes::OfFile(const std::string& path) {
    const int file = ::open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return std::nullopt;
    struct stat about {};
    const size_t size = ::fstat(file, &about) == 0 ? static_cast<size_t>(about.st_size) : 0;
    void* bytes = size > 0 ? ::mmap(nullptr, size, PROT_READ, MAP_PRIVATE, file, 0) : MAP_FAILED;
    ::close(file);
    if (bytes == MAP_FAILED) return std::nullopt;
    return HeldBytes({static_cast<const char*>(bytes), size}, {bytes, [size](void* gone) { ::munmap(gone, size); }});
}

}  // namespace engine
