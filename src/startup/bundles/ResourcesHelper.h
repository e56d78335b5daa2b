#pragma once
#include "standard.h"

namespace VurBaseFramework {

class ResourcesHelper {
public:
    // Returns every bundle that a bundle needs, directly or through other bundles.
    using Dependencies = std::function<const std::vector<std::string>&(const std::string& bundle)>;
    // Returns all bundles that a bundle needs, in the order of loading: each after all that it needs itself. Throws
    // std::runtime_error when bundles need each other in a circle.
    static std::vector<std::string> GetSortedDependencies(const std::string& bundle, const Dependencies& dependencies);
};

}  // namespace VurBaseFramework
