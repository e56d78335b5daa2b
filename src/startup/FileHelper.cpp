#include "startup/FileHelper.h"

#include <fstream>

namespace VurBaseFramework {

std::optional<Bytes> FileHelper::LoadBytesFile(const std::string& fileName, EBytesFileType kind) {
    static const std::array<std::string, 3> folders{"table", "skill", "code"};
    try {
        return ReadFile("../../products/RunTimeResources/" + folders[static_cast<size_t>(kind)] + "/" + fileName);
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

Bytes FileHelper::ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) throw std::runtime_error("cannot read " + path);
    Bytes bytes(static_cast<size_t>(file.tellg()));
    file.seekg(0);
    if (!file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size())))
        throw std::runtime_error("cannot read " + path);
    return bytes;
}

void FileHelper::WriteFile(const std::string& path, std::span<const uint8_t> bytes) {
    std::ofstream file(path, std::ios::binary | std::ios::trunc);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    if (!file.flush()) throw std::runtime_error("cannot write " + path);
}

}  // namespace VurBaseFramework
