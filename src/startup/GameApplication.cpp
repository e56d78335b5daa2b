#include "startup/GameApplication.h"

#include "engine/Node.h"
#include "engine/system/Application.h"
#include "startup/AppFacade.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"

using VurBaseFramework::AppFacade;

void GameApplication::OnCreate() {
    engine::Application::SetTargetFrameRate(60);
    node()->SurviveScenes();
    mQuit = engine::Application::OnQuit().Add([] { AppFacade::Instance().OnApplicationQuit(); });
}

void GameApplication::Start() { AppFacade::Instance().StartUp(); }
void GameApplication::Update() { AppFacade::Instance().OnUpdate(); }
void GameApplication::LateUpdate() { AppFacade::Instance().OnLateUpdate(); }
void GameApplication::FixedUpdate() { AppFacade::Instance().OnFixedUpdate(); }

void GameApplication::OnDestroy() {
    engine::Application::OnQuit().Remove(mQuit);
    AppFacade::Instance().Close();
}

void GameApplication::Receive(std::string_view message, const std::string& text) {
    ReceiveHostMessage(VurBaseFramework::Game::platform(), message, text);
}
