#pragma once
#include <filesystem>

// Packs assets/ into bundles below products, only what changed since the last time. Returns how many were written.
size_t PackBundles(const std::filesystem::path& assets, const std::filesystem::path& products);
