#pragma once
#include <set>

#include "Files.h"
#include "engine/Lower.h"

// What stands in assets/ (or several such folders) and which bundle it goes to.

struct SourceFile {
    std::string name;  // in the bundle
    std::filesystem::path path;
};

struct BundleSource {
    std::string name;
    bool isScene = false;
    std::vector<SourceFile> files;
    std::set<std::filesystem::path> sprites;  // every sprites.json that may describe its pictures
    std::set<std::string> assets;             // what it will hold, in lower case
    std::vector<std::string> dependencies;    // the bundles that its assets name

    bool Holds(std::string_view asset) const { return assets.contains(engine::Lower(asset)); }
};

// By name. Warns of files that belong nowhere and of names that a template uses and nobody has.
std::map<std::string, BundleSource> FindSources(const std::vector<std::filesystem::path>& assets);
