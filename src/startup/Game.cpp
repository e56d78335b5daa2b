#include "startup/Game.h"

#include "engine/Time.h"
#include "engine/system/Application.h"
#include "startup/AppFacade.h"
#include "startup/GameSetup.h"
#include "startup/bundles/PathHelper.h"
#include "startup/bundles/ResourcesManager.h"
#include "startup/host/AndroidPlatform.h"
#include "startup/screens/GameSplashUI.h"
#include "startup/screens/TempUIMgr.h"
#include "startup/update/UpdaterManager.h"

namespace VurBaseFramework {

void Game::Initialize() {
    engine::Application::NeverSleep();
    GameSetup::Load();
    PathHelper::Initalize();
    TempUIMgr::Instance().Init();
    auto& splash = TempUIMgr::Instance().GetUI<GameSplashUI>();
    splash.FinishAction = &OnSplashFinish;  // set before it is shown: without pictures it finishes at once
    splash.Show();
}

void Game::OnSplashFinish() { UpdaterManager::Instance().StartUpdate(&OnUpdateFinish); }

void Game::OnUpdateFinish(bool succeed) {
    if (!succeed) return;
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
