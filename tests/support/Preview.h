#pragma once
#include <filesystem>

#include "engine/Scene.h"
#include "engine/system/Application.h"
#include "startup/GameSetup.h"
#include "startup/bundles/ResourcesManager.h"
#include "startup/log/Logger.h"
#include "support/HttpServer.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

// Runs the client on sample data and the bundles that the build packed, as long as a Preview lives.
class Preview {
public:
    Preview() {
        const auto build = std::filesystem::canonical("/proc/self/exe").parent_path();
        engine::Application::SetScreenSize(1280, 720);
        engine::Application::SetFolders(build / "run/data", build / "StreamingAssets", build / "run/cache");
        Logger::AddLogger(mComplaints);
        GameSetup::instance().NoticeUrl = mNotices.Address() + "notice";
        WindowPreview::Start();
    }
    ~Preview() {
        Logger::RemoveLogger(mComplaints);
        engine::Scene::Clear();  // releases the bundles of a town in the scene
        GameModuleManager::Shutdown();
        VurBaseFramework::ResourcesManager::Instance().Shutdown();
    }
    // Returns the warnings and errors since the last call; they also name nodes that a template lacks.
    std::string Complaints() { return mComplaints->Take(); }

private:
    // Collects warnings and errors under a lock, as files read in the background log from another thread.
    class Listener final : public IBaseLogger {
    public:
        void Log(const std::string&) override {}
        void LogWarning(const std::string& line) override { Add(line); }
        void LogError(const std::string& line) override { Add(line); }
        std::string Take() {
            const std::lock_guard lock(mLock);
            return std::exchange(mText, {});
        }

    private:
        void Add(const std::string& line) {
            const std::lock_guard lock(mLock);
            mText += line + '\n';
        }
        std::mutex mLock;
        std::string mText;
    };
    HttpServer mNotices{[](auto&) { return HttpServer::Reply("欢迎来到《雾港旅团》。"); }};
    std::shared_ptr<Listener> mComplaints = std::make_shared<Listener>();
};

}  // namespace VurHotfixRunTime
