#include "login/ReconnectHelper.h"

#include "battle/run/ReenterPveController.h"
#include "engine/system/Application.h"
#include "features/character/CharacterDataController.h"
#include "login/ConnectionController.h"
#include "login/LoginController.h"
#include "login/account/LoginWnd.h"
#include "login/account/Sdk_BackgroundWnd.h"
#include "login/account/ServerSlecetWnd.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/CreateRoleWnd.h"
#include "protocol/CreateRoleCommands.h"
#include "scenes/procedures/ProcedureHelper.h"
#include "startup/log/Logger.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/NetTipsWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

// Returns the id of the role in play, which is still known after the controllers were reset.
int64_t PlayerId() { return Game::Get<CharacterDataController>().UUID(); }

}  // namespace

void ReconnectHelper::StartReEnterGame() {
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    Logger::Log("StartReEnterGame");
    Game::Get<CreateRoleController>().ReqReEnterGame(PlayerId(), Game::Get<LoginController>().Token);
    Game::ControllerMgr().Reset();
}

void ReconnectHelper::ReEnterGameSucceed() {
    const EProcedureType here = ProcedureHelper::Present();
    const bool mayGoOn = here == EProcedureType::Pve || here == EProcedureType::PvpReal;
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL,
                                   mayGoOn ? Game::WindowsMgr().FindWindow<WaitingWnd>() : nullptr);
    if (mayGoOn)
        Game::Get<ReenterPveController>().ReqIsInPveBattle();
    else  // loads the town, even if the player was in it: only Pve and PvpReal can be entered again
        Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::House});
}

void ReconnectHelper::ReEnterGameFail(const std::string& token) {
    if (token.empty()) return BackToLogin(31110);
    Game::ControllerMgr().Reset();
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    Ask(31110, [token] { TryReEnterGame(token); });
}

// Logs in with the new token and enters with the same role.
void ReconnectHelper::TryReEnterGame(const std::string& token) {
    if (!engine::Application::NetworkReachable()) return Ask(31111, [token] { TryReEnterGame(token); });
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    auto& login = Game::Get<LoginController>();
    auto& roles = Game::Get<CreateRoleController>();
    const std::string former = std::exchange(login.Token, token);
    if (!roles.ReqCheckLogin()) {
        login.Token = former;
        Game::Get<ConnectionController>().Reconnect();
    }
    roles.m_slecetRoleCallback = [id = PlayerId()] { Game::Get<CreateRoleController>().ReqEnterGame(id); };
}

// Goes back to the login window if it is still open behind the list of servers, else begins the login again. Ends the
// connection: else the client would log in again each time that the server closes it.
void ReconnectHelper::OnLoginRefused() {
    const std::array<const WindowBase*, 2> logins{Game::WindowsMgr().FindWindow<LoginWnd>(),
                                                  Game::WindowsMgr().FindWindow<sdk_Background>()};
    const bool stands = std::ranges::any_of(logins, [](const auto* login) { return login && login->IsVisible(); });
    if (IsInGame || !stands) return BackToLogin(31110);
    Game::Get<ConnectionController>().Stop();
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
}

bool ReconnectHelper::OnEnterRefused() {
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    if (!IsInGame) return false;
    BackToLogin(31110);
    return true;
}

void ReconnectHelper::LeaveGame() {
    IsInGame = false;
    Game::Get<ConnectionController>().Stop();  // the server's further messages are not wanted
    Game::ControllerMgr().Reset();
    Game::Get<LoginController>().Forget();
    Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::ALL);
    Game::EventMgr().FireNow(ProcedureEvents::TransProcedureArgs{EProcedureType::Login});
    Game::Get<CharacterDataController>().Forget();
}

bool ReconnectHelper::CanGiveUp() { return IsInGame || !Game::Get<LoginController>().m_ServerInfos.empty(); }

void ReconnectHelper::GiveUp() {
    if (IsInGame) return LeaveGame();
    Game::Get<ConnectionController>().Stop();
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    Game::WindowsMgr().CloseWindow<CreateRoleWnd>();
    Game::WindowsMgr().ShowWindowThen<ServerSlecetWnd>([](auto&) { Game::Get<LoginController>().ReqServerList(); });
}

void ReconnectHelper::ReUnknownErrorOccurs() { BackToLogin(31112); }

void ReconnectHelper::BackToLogin(int textId) {
    LeaveGame();
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(textId));
}

void ReconnectHelper::Ask(int textId, std::function<void()> goOn) {
    NetTipsWnd::ShowNetBox(EStyle::Confirm, CommonHelper::GetTranslate(textId), std::move(goOn));
}

}  // namespace VurHotfixRunTime
