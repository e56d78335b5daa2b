#pragma once
#include "standard.h"

#include <filesystem>

void Warn(const std::string& message);
std::string ReadWhole(const std::filesystem::path& path);
// Writes a file unless it holds these bytes already. Clients never read a half-written file.
void WriteChanged(const std::filesystem::path& path, std::string_view bytes);

template <class T>
void Put(std::string& bytes, T value) {  // appends the value, little-endian
    for (size_t index = 0; index < sizeof value; ++index)
        bytes += static_cast<char>(static_cast<uint64_t>(value) >> (8 * index) & 0xFF);
}
