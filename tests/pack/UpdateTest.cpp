#include <gtest/gtest.h>

#include <thread>

#include "Files.h"
#include "Products.h"
#include "Publish.h"
#include "engine/FrameLoop.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesManager.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/update/UpdaterManager.h"
#include "support/HttpServer.h"
#include "support/TestFolder.h"

using namespace VurBaseFramework;

// Publishes two releases from their source files; a client with the older one then finds the newer assets.
TEST(Published, AnOlderClientUpdatesItself) {
    const TestFolder folder;
    const auto publish = [&folder](const std::string& text, int revision) {
        engine::WriteFile(folder / "assets/misc/news.txt", text);
        engine::WriteFile(folder / "assets/misc/same.txt", "same");
        PackBundles({folder / "assets"}, folder / "products");
        const Release release{1, 0, revision, engine::Application::Platform(), {}};
        if (revision == 1)
            WritePackage(folder / "products", release, folder / "app");
        else
            WriteUpdate(folder / "products", release, folder / "www");
    };
    publish("old", 1);
    publish("new", 2);

    std::atomic<int> served = 0;
    const HttpServer server([&](const std::string& request) {
        const auto file = engine::ReadFile(folder / ("www" + request.substr(4, request.find(' ', 4) - 4)));
        ++served;
        return file ? HttpServer::Reply(*file) : HttpServer::Reply("", "404 Not Found");
    });
    engine::Application::SetFolders(folder / "data", folder / "app", folder / "cache");
    GameSetup::instance() = {};
    GameSetup::instance().UpdateUrl = server.Address();
    PathHelper::Initalize();
    bool finished = false;
    UpdaterManager::Instance().StartUpdate([&finished](bool) { finished = true; });
    for (int frame = 0; frame < 5000 && !finished; ++frame) {
        engine::FrameLoop::Step(0.01f);
        UpdaterManager::Instance().Update();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    ASSERT_TRUE(finished);
    EXPECT_EQ(served, 5);  // version and list of the code; version and list of the assets, and the one changed bundle

    ResourcesSystem::Init();
    auto& resources = ResourcesManager::Instance();
    resources.LoadManifest();
    for (const auto& [name, text] : {std::pair("news", "new"), std::pair("same", "same")}) {
        const std::string bundle = std::string("assets/bundles/misc/") + name + ".ab";
        resources.LoadBundle(bundle);
        const auto* asset = resources.GetAsset<engine::TextAsset>(bundle, name);
        ASSERT_TRUE(asset);
        EXPECT_EQ(asset->text, text);
    }
    resources.Shutdown();
    UpdaterManager::Instance().Reset();
    GameSetup::instance() = {};
}
