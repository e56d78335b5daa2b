#pragma once
#include "engine/Task.h"
#include "scenes/procedures/ProcedureBase.h"
#include "startup/basics/TimeManager.h"
#include "startup/host/PlatformBase.h"

namespace VurHotfixRunTime {

// The game's first procedure, before the login. The login itself checks for updates.
class ProcedureCheckVersion final : public ProcedureBase {
public:
    ProcedureCheckVersion() : ProcedureBase(EProcedureType::CheckVersion) {}
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;

private:
    int mFrames = 0;
};

// Connects to the platform server and lets the player log in: with an account of the game, or through the SDK of the
// host application. It stays until the game server names a scene.
class ProcedureLogin final : public ProcedureBase {
public:
    ProcedureLogin() : ProcedureBase(EProcedureType::Login) {}
    void OnInit(Machine& owner) override;
    void OnEnter(Machine& owner) override;
    void OnUpdate(Machine& owner, float deltaTime) override;
    void OnLeave(Machine& owner, bool isShutdown) override;

    // Opens the host's login, whose token then logs the player in.
    static void ShowSdkLogin();
    // Closes the loading screen of the start.
    static void CloseLoading();

private:
    static engine::Task<> CheckForUpdate();
    static void Loginhandle(const std::string& token);
    static void OnSdkResult(PlatformBase::message code);
    static void OnSdkLogout();
    void OnConnected();
    static void ShowLogin();
    void StartSdk();

    TimeManager::TimerSpawnHelp mTimer;
};

}  // namespace VurHotfixRunTime
