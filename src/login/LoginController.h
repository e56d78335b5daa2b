#pragma once
#include "framework/ControllerBase.h"
#include "login/DeviceRecords.h"

namespace Msg {
struct CreatedRoleInfo;
struct ServerInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Handles the account on the platform server: registration, login, list of game servers. A reset changes nothing.
class LoginController final : public VurHotfixFramework::ControllerBase {
public:
    void ReqRegist(const std::string& account, const std::string& password);
    void ReqLogin(const std::string& account, const std::string& password);
    // Logs in with the token that the host's SDK gave.
    void ReqLogin(const std::string& token);
    // Asks for the list of servers, which then opens. One that is open already shows what is new.
    void ReqServerList();
    // Sends the request that found no connection to the platform server; called when there is one again.
    void SendUnsent();
    void ReqQuitGame();
    // Forgets the account that was logged in.
    void Forget();

    // Returns a server of the list; null beyond its end.
    std::shared_ptr<Msg::ServerInfo> GetServerInfo(int index) const;

    std::string Account;  // as the player typed it, or the token of the host's SDK; never logged
    std::string Token;    // proves the login to the game servers; never logged
    std::string UID;      // the platform account's id
    std::vector<std::shared_ptr<Msg::ServerInfo>> m_ServerInfos;
    std::vector<std::shared_ptr<Msg::CreatedRoleInfo>> m_RolesInfos;  // roles on all servers, the last one played first

private:
    struct Replies;
    template <class Command, class Fill>
    void Send(Fill fill);
    template <class Command, class Fill>
    void SendOrConnect(Fill fill);

    std::function<bool()> mUnsent;
    AccountInfo mRegistered;  // the account that was registered last
    AccountInfo mLoggingIn;   // stored on the device once the server has accepted it
};

}  // namespace VurHotfixRunTime
