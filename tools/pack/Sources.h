#pragma once
#include <set>

#include "Files.h"
#include "engine/Lower.h"

// The files of assets/ (or several such folders), and the bundles that they go to.

struct SourceFile {
    std::string name;  // the file's name in the bundle
    std::filesystem::path path;
};

struct BundleSource {
    std::string name;
    bool isScene = false;
    std::vector<SourceFile> files;
    std::set<std::filesystem::path> sprites;  // every sprites.json that may describe the bundle's pictures
    std::set<std::string> assets;             // what the bundle will hold, in lower case
    std::vector<std::string> dependencies;    // the bundles that its assets name

    bool Holds(std::string_view asset) const { return assets.contains(engine::Lower(asset)); }
};

// Returns the bundles by name. Warns of files that belong to none, and of names in templates that no asset has.
std::map<std::string, BundleSource> FindSources(const std::vector<std::filesystem::path>& assets);
