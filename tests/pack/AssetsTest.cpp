#include <gtest/gtest.h>

#include <filesystem>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/system/Bundle.h"

using namespace engine;

// The client's own assets, as the build packed them: none is broken, and nodes can be made from every template.
TEST(Assets, AllCanBeMade) {
    const auto products = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "products";
    static std::vector<std::string> errors;
    SetLogHook([](LogLevel level, const std::string& message) {
        if (level == LogLevel::Error) errors.push_back(message);
    });
    std::vector<std::unique_ptr<Bundle>> bundles;  // loaded all at once, so that each finds the bundles that it names
    for (const auto& entry : std::filesystem::recursive_directory_iterator(products))
        if (entry.path().extension() == ".ab") bundles.push_back(Bundle::Load(entry.path()));
    ASSERT_GT(bundles.size(), 0u);
    for (const auto& bundle : bundles) {
        ASSERT_TRUE(bundle);
        for (const auto& asset : bundle->LoadAllAssets())
            if (const auto* made = dynamic_cast<const TemplateAsset*>(asset.get())) made->Instantiate();
        Scene::Clear();
    }
    SetLogHook(nullptr);
    for (const std::string& error : errors) ADD_FAILURE() << error;
}
