#include "login/LoginController.h"

#include "framework/Records.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "login/ConnectionController.h"
#include "login/LoginEvents.h"
#include "login/account/ServerSlecetWnd.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/LoginCommands.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "startup/log/Logger.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

void Tell(const std::string& words) {
    Game::WindowsMgr().CloseWindow<WaitingWnd>();
    MessageBoxWnd::ShowMsgBox(EStyle::Confirm, words);
}
void Tell(int textId) { Tell(CommonHelper::GetTranslate(textId)); }

}  // namespace

struct LoginController::Replies {
    static inline const Handlers sAll{
        On<L2C_RegisterCommand>{
            {.isQuiet = true},
            [](LoginController& me, const auto&) {
                const AccountInfo& account = me.mRegistered;
                Tell(31108);
                Game::EventMgr().Fire(CreateRoleWndEvent::RegisteredAttr{account.mAccount, account.Password});
            },
            [](LoginController&, const auto&) { Tell("注册失败，请换一个名字"); },
        },
        On<L2C_LoginCommand>{
            {.isQuiet = true},
            [](LoginController& me, const auto& reply) {
                if (!me.mLoggingIn.mAccount.empty()) {
                    me.Account = me.mLoggingIn.mAccount;
                    AccountInfo::Write(std::exchange(me.mLoggingIn, {}));
                }
                me.Token = reply.Token;
                me.UID = reply.Uid;
                me.ReqServerList();
            },
            [](LoginController&, const auto&) { Tell(31109); },
        },
        On<L2C_ServerListCommand>{
            {.isQuiet = true, .isAll = true},
            [](LoginController& me, const auto& reply) {
                if (reply.Info.empty()) return Tell("服务器尚未开放，请稍后再来！");
                me.m_ServerInfos = reply.Info;
                auto* servers = Game::WindowsMgr().FindWindow<ServerSlecetWnd>();
                if (servers && servers->IsVisible()) return servers->ShowServers();
                Game::WindowsMgr().ShowWindow<WaitingWnd>();
                Game::WindowsMgr().ShowWindowThen<ServerSlecetWnd>([](auto&) {
                    Game::WindowsMgr().CloseWindow<WaitingWnd>();
                    BoxWnd::ComeToTop();  // shows the box that may say why the player was sent back
                });
            },
        },
        On<L2C_GetAllRolesCommand>{
            {.isQuiet = true, .isAll = true},
            [](LoginController& me, const auto& reply) {
                me.m_RolesInfos = reply.RolesInfo;
                std::ranges::stable_sort(me.m_RolesInfos, std::greater(),
                                         [](const auto& role) { return role->LastLoginTime; });
                if (auto* servers = Game::WindowsMgr().FindWindow<ServerSlecetWnd>()) servers->OnRoles();
            },
        },
    };
};

// Sends a request to the platform server and shows that the player has to wait.
template <class Command, class Fill>
void LoginController::Send(Fill fill) {
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    SendOrConnect<Command>(fill);
}

// Sends a request to the platform server. Without a connection, connects first; SendUnsent then sends the request.
template <class Command, class Fill>
void LoginController::SendOrConnect(Fill fill) {
    mUnsent = [fill] { return SendCommand<Command>(fill, EServerType::Platform); };
    if (mUnsent())
        mUnsent = nullptr;
    else
        Game::Get<ConnectionController>().StartConnect();
}

void LoginController::SendUnsent() {
    const auto send = std::exchange(mUnsent, nullptr);
    if (send && send()) Game::Get<ConnectionController>().ShowWaiting();
}

void LoginController::ReqRegist(const std::string& account, const std::string& password) {
    Logger::LogFormat("ReqRegist -> {0}", account);
    mRegistered = {account, password};
    Send<C2L_RegisterCommand>([account, password](auto& message) {
        message.Account = account;
        message.Password = password;
    });
}

void LoginController::ReqLogin(const std::string& account, const std::string& password) {
    Logger::LogFormat("ReqLogin -> {0}", account);
    mLoggingIn = {account, password};
    m_RolesInfos.clear();
    Send<C2L_LoginCommand>([account, password](auto& message) {
        message.Account = account;
        message.Password = password;
        message.SdkId = static_cast<Msg::SdkId>(VurBaseFramework::Game::platform().SdkType);
    });
}

void LoginController::ReqLogin(const std::string& token) {
    Logger::Log("ReqLogin -> SDK");
    mLoggingIn = {token, {}};
    m_RolesInfos.clear();
    Send<C2L_LoginCommand>([token](auto& message) {
        message.AppToken = token;
        message.SdkId = static_cast<Msg::SdkId>(VurBaseFramework::Game::platform().SdkType);
    });
}

void LoginController::ReqServerList() {
    Logger::Log("ReqServerList");
    SendOrConnect<C2L_ServerListCommand>([](auto&) {});
}

void LoginController::ReqQuitGame() {
    Logger::Log("ReqQuitGame");
    SendCommand<C2L_QuitGame>();
    Token.clear();
}

void LoginController::Forget() {
    for (std::string* secret : {&Account, &Token, &UID, &AccountInfo::CurrentAccount}) secret->clear();
    m_ServerInfos.clear();
    m_RolesInfos.clear();
    mUnsent = nullptr;
    mRegistered = mLoggingIn = {};
}

std::shared_ptr<Msg::ServerInfo> LoginController::GetServerInfo(int index) const {
    return Records::At(m_ServerInfos, index);
}

}  // namespace VurHotfixRunTime
