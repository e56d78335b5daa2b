#include "login/ReconnectHelper.h"

#include "engine/system/Application.h"
#include "framework/Game.h"
#include "protocol/CreateRoleCommands.h"
#include "startup/Logger.h"
#include "startup/Pending.h"

namespace VurHotfixRunTime {

void ReconnectHelper::StartReEnterGame() {
    Pending("WaitingWnd::Show");
    Logger::Log("StartReEnterGame");
    Pending("CreateRoleController::ReqReEnterGame");
    Game::ControllerMgr().Reset();
}

void ReconnectHelper::ReEnterGameSucceed() {
    Pending("WindowsManager::CloseAll");
    Pending("ReenterPveController::ReqIsInPveBattle");
}

void ReconnectHelper::ReEnterGameFail(const L2C_ReEnterGame& reply) {
    Game::ControllerMgr().Reset();
    const std::string token = reply.Data->Token;
    if (token.empty()) return BackToLogin(31110);
    Pending("WaitingWnd::Close");
    Ask(31110, [token] { TryReEnterGame(token); });
}

void ReconnectHelper::TryReEnterGame(const std::string& token) {
    if (!engine::Application::NetworkReachable()) return Ask(31111, [token] { TryReEnterGame(token); });
    Pending("WaitingWnd::Show");
    // With the new token; when it cannot be sent, the old one comes back and ConnectionController::Reconnect follows.
    // Either way the role in play is entered after the next check.
    Pending("CreateRoleController::ReqCheckLogin");
}

void ReconnectHelper::ReUnknownErrorOccurs() { BackToLogin(31112); }

void ReconnectHelper::BackToLogin(int textId) {
    Pending("ProcedureEvents::TransProcedureArgs");
    IsInGame = false;
    Ask(textId);
}

void ReconnectHelper::Ask(int textId, std::function<void()>) { Pending("MessageBoxWnd::ShowMsgBox"); }

}  // namespace VurHotfixRunTime
