#include "startup/bundles/ResourcesManager.h"

#include <gtest/gtest.h>

#include <thread>

#include "engine/FrameLoop.h"
#include "engine/system/Application.h"
#include "engine/system/BundleFile.h"
#include "engine/system/File.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesHelper.h"
#include "support/TestFolder.h"

using namespace VurBaseFramework;

namespace {

struct Bundles : testing::Test {
    TestFolder folder;
    ResourcesManager& manager = ResourcesManager::Instance();

    void SetUp() override {
        engine::Application::SetFolders(folder / "data", folder / "StreamingAssets", folder / "cache");
        GameSetup::instance().IsPublish = false;
        PathHelper::Initalize();
    }
    void TearDown() override {
        manager.Shutdown();
        GameSetup::instance() = {};
    }

    std::string Path(const std::string& bundle) const {
        return folder / ("products/RunTimeResources/PC/StreamingAssets/" + bundle);
    }
    void Write(const std::string& name, const std::string& file = "Text.txt", const std::string& bytes = "text") const {
        engine::WriteFile(Path(name), engine::BundleFile{name, false, {}, {{file, bytes}}}.Pack());
    }
    void WriteManifest(const std::string& json) const {
        Write("StreamingAssets", "AssetBundleManifest.manifest.json", json);
    }
    static void Finish(const engine::Task<>& load) {
        for (int i = 0; i < 5000 && !load.Done(); ++i) {
            engine::FrameLoop::Step(0.01f);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        EXPECT_TRUE(load.Done());
    }
};

}  // namespace

TEST_F(Bundles, CountWhoUsesThem) {
    WriteManifest(R"({"ui/a": ["atlas"], "ui/b": ["atlas"], "atlas": []})");
    for (const char* name : {"ui/a", "ui/b", "atlas"}) Write(name);
    manager.LoadManifest();
    EXPECT_TRUE(manager.FindAsset<engine::BundleManifest>("StreamingAssets", "AssetBundleManifest"));
    manager.LoadBundle("UI/A");
    manager.LoadBundle("ui/b");
    manager.LoadBundle("ui/b");
    EXPECT_EQ(manager.RefCount("atlas"), 3);
    manager.UnloadBundle("ui/B");
    EXPECT_EQ(manager.RefCount("ui/b"), 1);
    EXPECT_EQ(manager.RefCount("atlas"), 2);
    const auto* text = manager.GetAsset<engine::TextAsset>("UI/a", "TEXT");
    ASSERT_TRUE(text);
    EXPECT_EQ(text->text, "text");
    EXPECT_FALSE(manager.GetAsset<engine::Sprite>("ui/a", "Text"));
    EXPECT_FALSE(manager.GetAsset<engine::TextAsset>("ui/c", "Text"));
    EXPECT_THROW(manager.UnloadBundle("ui/c"), std::runtime_error);
}

TEST_F(Bundles, KeepTheLastTenReleased) {
    for (int i = 0; i < 11; ++i) Write(std::to_string(i));
    for (int i = 0; i < 11; ++i) manager.LoadBundle(std::to_string(i));
    for (int i = 0; i < 11; ++i) manager.UnloadBundle(std::to_string(i));
    engine::FrameLoop::Step(0);
    EXPECT_FALSE(manager.IsLoaded("0"));
    std::filesystem::remove(Path("1"));
    manager.LoadBundle("1");
    EXPECT_TRUE(manager.GetAsset<engine::TextAsset>("1", "Text"));
}

TEST_F(Bundles, LoadOnceForAllWhoWait) {
    Write("a");
    const auto first = manager.LoadBundleAsync("a"), second = manager.LoadBundleAsync("A");
    EXPECT_FALSE(first.Done());
    Finish(first);
    Finish(second);
    EXPECT_EQ(manager.RefCount("a"), 2);
    EXPECT_TRUE(manager.GetAsset<engine::TextAsset>("a", "Text"));
}

TEST_F(Bundles, MayBeReleasedOrWantedAtOnceWhileTheyLoad) {
    WriteManifest(R"({"a": ["b"], "b": []})");
    Write("a");
    Write("b");
    manager.LoadManifest();
    const auto load = manager.LoadBundleAsync("a");
    manager.UnloadBundle("a");
    Finish(load);
    EXPECT_EQ(manager.RefCount("a") + manager.RefCount("b"), 0);

    Write("c");
    const auto late = manager.LoadBundleAsync("c");
    manager.LoadBundle("c");
    const auto* text = manager.GetAsset<engine::TextAsset>("c", "Text");
    ASSERT_TRUE(text);
    Finish(late);
    EXPECT_EQ(manager.GetAsset<engine::TextAsset>("c", "Text"), text);
    EXPECT_EQ(manager.RefCount("c"), 2);
}

TEST_F(Bundles, EndWaitingWhenEverythingIsShutDown) {
    Write("a");
    const auto first = manager.LoadBundleAsync("a"), second = manager.LoadBundleAsync("a");
    manager.Shutdown();
    Finish(engine::Seconds(0.1f));  // the file is still being read
    EXPECT_FALSE(manager.IsLoaded("a") || first.Done() || second.Done());
}

TEST_F(Bundles, WithoutAFileHaveNoAssets) {
    Finish(manager.LoadBundleAsync("missing"));
    EXPECT_EQ(manager.RefCount("missing"), 1);
    EXPECT_FALSE(manager.GetAsset<engine::TextAsset>("missing", "Text"));
    manager.UnloadBundle("missing");
}

TEST(ResourcesHelper, LoadsWhatIsNeededFirst) {
    using Names = std::vector<std::string>;
    std::map<std::string, Names> needs{{"r", {"a", "c", "b"}}, {"a", {"c"}}, {"b", {}}, {"c", {}}};
    const auto sorted = [&] {
        return ResourcesHelper::GetSortedDependencies(
            "r", [&](const std::string& name) -> auto& { return needs[name]; });
    };
    EXPECT_EQ(sorted(), (Names{"c", "a", "b"}));
    needs["c"] = {"a"};
    EXPECT_THROW(sorted(), std::runtime_error);

    needs.clear();  // each bundle needs all later ones: the work must not double with every bundle
    for (int i = 0; i < 40; ++i)
        for (int j = i + 1; j < 40; ++j) needs["x" + std::to_string(i)].push_back("x" + std::to_string(j));
    needs["r"] = {"x0"};
    EXPECT_EQ(sorted().front(), "x39");
}
