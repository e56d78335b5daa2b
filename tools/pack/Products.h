#pragma once
#include <filesystem>
#include <vector>

// Packs assets/ and folders laid out alike into bundles below products, only what changed since the last time.
// Returns how many were written.
size_t PackBundles(const std::vector<std::filesystem::path>& assets, const std::filesystem::path& products);
