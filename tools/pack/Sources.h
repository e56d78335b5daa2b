#pragma once
#include <set>

#include "Files.h"
#include "engine/Lower.h"

// Finds the files of assets/, or of several such folders, and the bundles into which they are packed.

struct SourceFile {
    std::string name;  // the file's name in the bundle
    std::filesystem::path path;
};

struct BundleSource {
    std::string name;
    bool isScene = false;
    std::vector<SourceFile> files;
    std::vector<std::filesystem::path> sprites;  // each sprites.json that may describe its pictures; the first one wins
    std::set<std::string> assets;                // names of its assets, in lower case
    std::vector<std::string> dependencies;       // the bundles that its assets refer to

    bool Holds(std::string_view asset) const { return assets.contains(engine::Lower(asset)); }
};

// Returns the bundles by name. An asset of the first folder wins over one of the same name in a later
// folder. Warns of files that belong to none, and of names in templates that no asset has.
std::map<std::string, BundleSource> FindSources(const std::vector<std::filesystem::path>& assets);
