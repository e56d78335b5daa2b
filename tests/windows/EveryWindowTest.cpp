// Opens every window of the game on sample data, from the bundles that the build packed.
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "framework/Registry.h"
#include "startup/GameSetup.h"
#include "startup/Logger.h"
#include "startup/ResourcesManager.h"
#include "support/HttpServer.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

namespace {

// The complaints since the last look, a name that a template lacks among them.
struct Complaints final : IBaseLogger {
    void Log(const std::string&) override {}
    void LogWarning(const std::string& line) override { text += line + '\n'; }
    void LogError(const std::string& line) override { text += line + '\n'; }
    std::string text;
};

}  // namespace

TEST(EveryWindow, OpensWithoutComplaint) {
    const auto before = std::filesystem::current_path();
    const auto build = std::filesystem::canonical("/proc/self/exe").parent_path();
    std::filesystem::create_directories(build / "run/client");
    std::filesystem::current_path(build / "run/client");
    engine::Application::SetScreenSize(1280, 720);
    const auto log = std::make_shared<Complaints>();
    Logger::AddLogger(log);
    const HttpServer notices([](auto&) { return HttpServer::Reply("欢迎来到《雾港旅团》。"); });
    GameSetup::instance().NoticeUrl = notices.Address() + "notice";
    WindowPreview::Start();
    EXPECT_EQ(log->text, "");

    int opened = 0;
    for (const TypeDescriptor* type : Registry::AllOf(typeid(WindowBase))) {
        if (!type->make) continue;
        log->text.clear();
        WindowBase* window = WindowPreview::Show(type->name);
        WindowPreview::Settle();
        const bool stands = window && window->IsInited();
        Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
        WindowPreview::Settle();
        EXPECT_TRUE(stands && log->text.empty()) << type->name << '\n' << log->text;
        ++opened;
    }
    RecordProperty("windows", opened);

    Logger::RemoveLogger(log);
    engine::Scene::Clear();  // a sample town gives its bundles back
    GameModuleManager::Shutdown();
    VurBaseFramework::ResourcesManager::Instance().Shutdown();
    std::filesystem::current_path(before);
}

}  // namespace VurHotfixRunTime
