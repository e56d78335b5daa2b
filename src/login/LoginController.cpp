#include "login/LoginController.h"

#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "login/ConnectionController.h"
#include "login/LoginEvents.h"
#include "login/ServerSlecetWnd.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/LoginCommands.h"
#include "startup/Game.h"
#include "startup/Logger.h"
#include "startup/PlatformBase.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

struct LoginController::Replies {
    static inline const OnCommand<&LoginController::OnRspRegist> sRegister;
    static inline const OnCommand<&LoginController::OnRspLogin> sLogin;
    static inline const OnCommand<&LoginController::OnRspServerList> sServerList;
    static inline const OnCommand<&LoginController::OnRspGetAllRoles> sGetAllRoles;
};

namespace {

constexpr int kNameTaken = 670, kNoServer = 31190;  // texts

void Tell(int textId) {
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(textId));
}

}  // namespace

// The player waits for the answer. A request that finds no connection is kept until there is one: it was lost, or given
// up for a game server that then refused the player.
template <class Command, class Fill>
void LoginController::Ask(Fill fill) {
    mUnsent = [fill] { return SendCommand<Command>(fill, EServerType::Platform); };
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    if (mUnsent())
        mUnsent = nullptr;
    else
        Game::Get<ConnectionController>().StartConnect();
}

void LoginController::SendUnsent() {
    const auto send = std::exchange(mUnsent, nullptr);
    if (send && send()) Game::WindowsMgr().ShowWindow<WaitingWnd>();
}

void LoginController::ReqRegist(const std::string& account, const std::string& password) {
    Logger::LogFormat("ReqRegist -> {0}", account);
    mRegistered = {account, password};
    Ask<C2L_RegisterCommand>([account, password](auto& message) {
        message.Account = account;
        message.Password = password;
    });
}

void LoginController::OnRspRegist(const L2C_RegisterCommand& reply) {
    Logger::LogFormat("OnRspRegist -> Result = {0}", reply.Data->Result);
    const bool succeeded = reply.Data->Result == 0;
    Tell(succeeded ? 31108 : kNameTaken);
    if (succeeded)
        Game::EventMgr().Fire(CreateRoleWndEvent::RegisteredAttr{mRegistered.mAccount, mRegistered.Password});
}

void LoginController::ReqLogin(const std::string& account, const std::string& password) {
    Logger::LogFormat("ReqLogin -> {0}", account);
    mLoggingIn = {account, password};
    Ask<C2L_LoginCommand>([account, password](auto& message) {
        message.Account = account;
        message.Password = password;
        message.SdkId = static_cast<Msg::SdkId>(VurBaseFramework::Game::platform().SdkType);
    });
}

void LoginController::ReqLogin(const std::string& token) {
    Logger::Log("ReqLogin -> SDK");
    mLoggingIn = {token, {}};
    Ask<C2L_LoginCommand>([token](auto& message) {
        message.AppToken = token;
        message.SdkId = static_cast<Msg::SdkId>(VurBaseFramework::Game::platform().SdkType);
    });
}

void LoginController::OnRspLogin(const L2C_LoginCommand& reply) {
    Logger::LogFormat("OnRspLogin -> Result = {0}", reply.Data->Result);
    if (reply.Data->Result != 0) return Tell(31109);
    if (!mLoggingIn.mAccount.empty()) AccountInfo::Write(std::exchange(mLoggingIn, {}));
    Token = reply.Data->Token;
    UID = reply.Data->Uid;
    ReqServerList();
}

void LoginController::ReqServerList() {
    Logger::Log("ReqServerList");
    SendCommand<C2L_ServerListCommand>(EServerType::Platform);
}

void LoginController::OnRspServerList(const L2C_ServerListCommand& reply) {
    Logger::LogFormat("OnRspServerList -> Result = {0}", reply.Data->Result);
    Logger::LogFormat("OnRspServerList -> ServerList Count = {0}", reply.Data->Info.size());
    if (reply.Data->Info.empty()) return Tell(kNoServer);
    m_ServerInfos = reply.Data->Info;
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    Game::WindowsMgr().ShowWindowThen<ServerSlecetWnd>([](auto&) { Game::WindowsMgr().CloseWindow<WaitingWnd>(); });
}

void LoginController::OnRspGetAllRoles(const L2C_GetAllRolesCommand& reply) {
    Logger::Log("OnRspGetAllRoles");
    m_RolesInfos = reply.Data->RolesInfo;
    std::ranges::stable_sort(m_RolesInfos, std::greater(), [](const auto& role) { return role->LastLoginTime; });
}

void LoginController::ReqQuitGame() {
    Logger::Log("ReqQuitGame");
    SendCommand<C2L_QuitGame>();
    Token.clear();
}

std::shared_ptr<Msg::ServerInfo> LoginController::GetServerInfo(int index) const {
    const auto at = static_cast<size_t>(index);
    return at < m_ServerInfos.size() ? m_ServerInfos[at] : nullptr;
}

}  // namespace VurHotfixRunTime
