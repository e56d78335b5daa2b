#include "startup/Game.h"

#include "engine/Time.h"
#include "engine/system/Application.h"
#include "startup/AppFacade.h"
#include "startup/GameSetup.h"
#include "startup/LoadAhead.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesManager.h"
#include "startup/bundles/ResourcesSystem.h"
#include "startup/host/AndroidPlatform.h"
#include "startup/log/Logger.h"
#include "startup/screens/GameSplashUI.h"
#include "startup/screens/TempUIMgr.h"
#include "startup/update/UpdaterManager.h"

namespace VurBaseFramework {

void Game::Initialize() {
    engine::Application::NeverSleep();
    GameSetup::Load();
    PathHelper::Initalize();
    TempUIMgr::Instance().Init();
    Start().Forget();
}

// Brings the client up to date while the splash shows, and loads what the game begins with.
engine::Task<> Game::Start() {
    co_await engine::NextFrame();  // waits a frame, because the first frame has enough to do
    const engine::Completion<> seen, updated;
    auto& splash = TempUIMgr::Instance().GetUI<GameSplashUI>();
    splash.FinishAction = [seen, updated] {  // set before the splash shows: without pictures it finishes at once
        seen.Set();
        if (!updated.Done()) TempUIMgr::Instance().CloseUI<GameSplashUI>();  // shows the running update's screen
    };
    splash.Show();
    UpdaterManager::Instance().StartUpdate([updated](bool) { updated.Set(); });
    splash.ComeToTop();
    co_await updated.GetTask();

    ResourcesSystem::Init();
    co_await ResourcesManager::Instance().LoadBundleAsync("StreamingAssets");  // the manifest is too large for a frame
    ResourcesManager::Instance().LoadManifest();
    std::vector<engine::Task<>> loads;
    for (const LoadAhead* one : LoadAhead::All()) loads.push_back(one->load());
    for (const engine::Task<>& load : loads) {
        try {
            co_await load;
        } catch (const std::exception& error) {  // whoever needs the files loads them later, or reports the error
            Logger::LogErrorFormat("not loaded ahead: {0}", error.what());
        }
    }
    while (!seen.Done() && splash.IsShowed()) co_await engine::NextFrame();
    StartGameEntry();
}

void Game::StartGameEntry() {
    TempUIMgr::Instance().Reset();
    const auto method = [](std::string_view name) { return HotFixHelper::FindMethod(ENTRY_CLASS_NAME, name); };
    const StaticMethod initialize = method("Initialize");
    AppFacade& facade = AppFacade::Instance();
    facade.mUpdateMethod = method("Update");
    facade.mLateUpdateMethod = method("LateUpdate");
    facade.mFixedUpdateMethod = method("FixedUpdate");
    facade.mCloseMethod = method("Close");
    facade.mApplicationQuitMethod = method("ApplicationQuit");
    initialize();
}

void Game::Update() {
    UpdaterManager::Instance().Update();
    TempUIMgr::Instance().Update(engine::Time::UnscaledDelta());
}

void Game::Close() {
    ResourcesManager::Instance().GiveUpLoads();
    Pool().reset();
}

std::unique_ptr<ObjectPool>& Game::Pool() {
    static std::unique_ptr<VurBaseFramework::ObjectPool> pool;
    return pool;
}

ObjectPool& Game::ObjectPool() {
    if (!Pool()) Pool() = std::make_unique<VurBaseFramework::ObjectPool>();
    return *Pool();
}

PlatformBase& Game::platform() {
    static AndroidPlatform bridge;
    return bridge;
}

}  // namespace VurBaseFramework
