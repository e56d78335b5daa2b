#pragma once
#include <cstdint>
#include <filesystem>
#include <string>

struct Release {
    uint8_t major = 1, minor = 0;
    int32_t revision = 0;
    std::string platform = "PC";    // as the client names it in addresses
    std::filesystem::path setting;  // takes the place of the packed "setting"; empty: keeps that one
};

// Writes the products as the application carries them: files named by their hashes, a version file and a file list.
void WritePackage(const std::filesystem::path& products, const Release& release, const std::filesystem::path& package);
// Writes the products as an update, for any web server: folder is what the client's update address points to.
void WriteUpdate(const std::filesystem::path& products, const Release& release, const std::filesystem::path& folder);
