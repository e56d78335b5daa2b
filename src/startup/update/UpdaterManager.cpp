#include "startup/update/UpdaterManager.h"

#include <filesystem>

#include "engine/system/Application.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/log/Logger.h"
#include "startup/screens/GameSplashUI.h"
#include "startup/screens/MessageBoxUI.h"
#include "startup/screens/TempUIMgr.h"
#include "startup/screens/UpdateUI.h"
#include "startup/update/CodeUpdater.h"
#include "startup/update/ResUpdater.h"

namespace VurBaseFramework {

void UpdaterManager::StartUpdate(std::function<void(bool)> finished) {
    mFinishHandle = std::move(finished);
    InnerStart().Forget();
}

void UpdaterManager::Update() {
    if (!mUpdaters.empty()) mUpdaters.back()->Update();
}

void UpdaterManager::Reset() { mUpdaters.clear(); }

engine::Task<> UpdaterManager::InnerStart() {
    Reset();
    try {
        co_await UpdateAll();
    } catch (const UpdaterBase::NewClientNeeded&) {
        ForceUpdateClient();
        co_return;
    } catch (const std::exception& error) {
        Logger::LogErrorFormat("update failed: {0}", error.what());
        OnUpdateFail();
        co_return;
    }
    mFinishHandle(true);
}

engine::Task<> UpdaterManager::UpdateAll() {
    const GameSetup& setup = GameSetup::instance();
    if (!setup.IsPublish) co_return;
    if (setup.IsCodeUpdate && engine::Application::Platform() != "IOS") co_await UpdateCode();
    if (!setup.IsResUpdate) co_return;
    auto& resources = Begin<ResUpdater>();
    ShowProgressOf(resources);
    co_await resources.Run();
    mResInfoDict = resources.ResInfoDict();
    RemoveOldFiles();
}

// Updates the code file. This client's code is built in, so errors with that file are only logged. The file's version
// still counts: it may ask for a new client.
engine::Task<> UpdaterManager::UpdateCode() {
    auto& code = Begin<CodeUpdater>();
    try {
        co_await code.Run();
    } catch (const std::runtime_error& error) {
        Logger::LogWarningFormat("no code file: {0}", error.what());
    }
    mCodeData = code.CodeData();
}

// Removes the files of earlier releases; only files that are named by numbers come from updates.
void UpdaterManager::RemoveOldFiles() const {
    namespace fs = std::filesystem;
    const auto isNeeded = [this](const std::string& name) {
        return name.find_first_not_of("0123456789") != name.npos ||
               std::ranges::any_of(mUpdaters, [&](const auto& updater) { return updater->Needed().contains(name); });
    };
    std::error_code none;
    std::vector<fs::path> old;
    for (const auto& file : fs::directory_iterator(PathHelper::AppHotfixResPath(), none))
        if (!isNeeded(file.path().filename().string())) old.push_back(file.path());
    for (const fs::path& file : old) fs::remove(file, none);
}

template <class T>
T& UpdaterManager::Begin() {
    TempUIMgr::Instance().ShowUI<UpdateUI>().ShowChecking();
    mUpdaters.push_back(std::make_unique<T>());
    return static_cast<T&>(*mUpdaters.back());
}

void UpdaterManager::ShowProgressOf(ResUpdater& updater) {
    updater.OnBegin = [] {
        TempUIMgr::Instance().CloseUI<GameSplashUI>();
        TempUIMgr::Instance().GetUI<UpdateUI>().ShowUpdateing();
    };
    updater.OnProgress = [&updater] { TempUIMgr::Instance().GetUI<UpdateUI>().SetUpdateProgress(updater.Progress()); };
}

void UpdaterManager::OnUpdateFail() {
    TempUIMgr::Instance().ShowUI<MessageBoxUI>().SetShowData({
        .content = "过程中发生错误 按下按钮我们将重新尝试",
        .middle = {MessageBoxUI::RETRY_STR, [this] { InnerStart().Forget(); }},
    });
}

void UpdaterManager::ForceUpdateClient() {
    TempUIMgr::Instance().CloseUI<GameSplashUI>();
    TempUIMgr::Instance().ShowUI<MessageBoxUI>().SetShowData({
        .content = "检测到新版本，请重新下载最新版本安装包！",
        .middle = {MessageBoxUI::CONFIRM_STR, [] { engine::Application::Quit(); }},
    });
}

}  // namespace VurBaseFramework
