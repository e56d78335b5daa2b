#include "startup/bundles/ResourcesHelper.h"

#include "engine/Format.h"

namespace VurBaseFramework {

namespace {

struct Sorting {
    const ResourcesHelper::Dependencies& dependencies;
    std::vector<std::string> sorted;
    // False while a bundle is visited: another bundle that needs it then closes a circle.
    std::unordered_map<std::string, bool> finished;

    void Visit(const std::string& bundle) {
        finished[bundle] = false;
        for (const std::string& needed : dependencies(bundle)) {
            if (needed.empty()) continue;
            const auto known = finished.find(needed);
            if (known == finished.end())
                Visit(needed);
            else if (!known->second)
                throw std::runtime_error(engine::Format("包有循环依赖，请重新标记: {0} {1}", bundle, needed));
        }
        finished[bundle] = true;
        sorted.push_back(bundle);
    }
};

}  // namespace

std::vector<std::string> ResourcesHelper::GetSortedDependencies(const std::string& bundle,
                                                                const Dependencies& dependencies) {
    if (dependencies(bundle).empty()) return {};  // nothing to sort, as for every icon
    Sorting sorting{dependencies, {}, {}};
    sorting.Visit(bundle);
    sorting.sorted.pop_back();
    return std::move(sorting.sorted);
}

}  // namespace VurBaseFramework
