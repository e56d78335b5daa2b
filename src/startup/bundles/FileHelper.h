#pragma once
#include "startup/bundles/PathHelper.h"

namespace VurBaseFramework {

using Bytes = std::vector<uint8_t>;

class FileHelper {
public:
    // Returns the bytes of a data file of this kind, such as "ItemBase.tbl", or none.
    static std::optional<Bytes> LoadBytesFile(const std::string& fileName, EBytesFileType kind);
    // Read and write a whole file; throw std::runtime_error when that fails.
    static Bytes ReadFile(const std::string& path);
    static void WriteFile(const std::string& path, std::span<const uint8_t> bytes);

    // The names of the version files.
    static std::string ResVersionFile();
    static std::string CodeVersionFile();
};

}  // namespace VurBaseFramework
