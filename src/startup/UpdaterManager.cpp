#include "startup/UpdaterManager.h"

#include "engine/system/Application.h"
#include "startup/CodeUpdater.h"
#include "startup/GameSetup.h"
#include "startup/GameSplashUI.h"
#include "startup/Logger.h"
#include "startup/MessageBoxUI.h"
#include "startup/ResUpdater.h"
#include "startup/TempUIMgr.h"
#include "startup/UpdateUI.h"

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
    if (setup.IsCodeUpdate && engine::Application::Platform() != "IOS") {
        auto& code = Begin<CodeUpdater>();
        co_await code.Run();
        mCodeData = code.CodeData();
    }
    if (setup.IsResUpdate) {
        auto& resources = Begin<ResUpdater>();
        ShowProgressOf(resources);
        co_await resources.Run();
        mResInfoDict = resources.ResInfoDict();
    }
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
