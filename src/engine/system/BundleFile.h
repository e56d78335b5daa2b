#pragma once
#include "standard.h"

namespace engine {

// A bundle as it lies on disk: a zip archive of asset files and "bundle.json", which names the bundle.
struct BundleFile {
    struct File {
        std::string name, bytes;
    };

    std::string name;
    bool isScene = false;
    std::vector<std::string> dependencies;  // the bundles whose assets this bundle's assets name
    std::vector<File> files;

    const std::string* Find(std::string_view file) const;

    // Reads a bundle's file; throws std::runtime_error when the bytes are not a whole, undamaged bundle.
    static BundleFile Parse(std::string_view bytes);
    // Unpacks any archive. Throws when its files would take more than mostBytes, as a damaged or hostile one may claim.
    static constexpr uint64_t kMostBytes = uint64_t{1} << 30;
    static std::vector<File> Unpack(std::string_view bytes, uint64_t mostBytes = kMostBytes);
    // Returns the bytes of the bundle's file; the same content always gives the same bytes.
    std::string Pack() const;
};

// The name of the asset that a file makes: "1001.skeleton.json" and "1001.png" make "1001"; other dots belong to the
// name.
std::string AssetName(std::string_view file);

}  // namespace engine
