#include "Files.h"

#include <fstream>
#include <iostream>

#include "engine/system/File.h"

namespace fs = std::filesystem;

void Warn(const std::string& message) { std::cerr << message << '\n'; }

std::string ReadWhole(const fs::path& path) {
    auto bytes = engine::ReadFile(path);
    if (!bytes) throw std::runtime_error("cannot read " + path.string());
    return std::move(*bytes);
}

void WriteChanged(const fs::path& path, std::string_view bytes) {
    if (const auto present = engine::ReadFile(path); present && *present == bytes) return;
    fs::create_directories(path.parent_path());
    const fs::path temporary = path.string() + ".tmp";
    std::ofstream file(temporary, std::ios::binary | std::ios::trunc);
    if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())).flush())
        throw std::runtime_error("cannot write " + path.string());
    file.close();
    fs::rename(temporary, path);
}
