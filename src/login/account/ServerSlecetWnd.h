#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace engine {
class ScrollView;
class Text;
class Toggle;
}  // namespace engine

namespace Msg {
struct CreatedRoleInfo;
struct ServerInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Lets the player choose where to play: with one of the account's roles, on a recommended server, on the last one used,
// or on any of the list in groups of eight. Nobody enters without having agreed to the terms.
class ServerSlecetWnd final : public WindowBase {
public:
    using Server = std::shared_ptr<Msg::ServerInfo>;
    static constexpr int kLastOpenState = 2;  // servers with a higher state cannot be entered

    ServerSlecetWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "ServerSlecetWnd2.0"; }

    // Returns whether the player agrees to the terms.
    bool CheckWhether() const;
    // Shows the servers that are known now, on the tab that is open.
    void ShowServers();
    // Returns the server with this id; null when it is not listed.
    Server getserver(const std::string& serverId) const;
    // Connects to the server, unless it is closed or no longer listed. With a role, the player enters the game there at
    // once.
    void Enter(const Server& server, int64_t playerId = 0);
    // Shows the account's roles, which have just come, if the player is looking at their tab.
    void OnRoles();
    // Remembers the server as the account's last one and connects to it.
    static void Connect(const Msg::ServerInfo& server);

    // Lights the one mark that stands for the server's state.
    static void ShowStatus(engine::Node* status, int state);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static constexpr int kOwnRoles = 0, kRecommended = 1, kFirstGroup = 2;
    static constexpr int kGroupSize = 8;

    void ShowLastServer();
    void RefreshServerList();
    void onTab(int index);
    std::vector<Server> ServersOf(int tab) const;
    void RefreshByServerCell(engine::Node* row, const Msg::ServerInfo& server);
    void RefreshByRoleCell(engine::Node* row, const Msg::CreatedRoleInfo& role);
    void ShowAgreement(const char* name);

    engine::Node *m_tab = nullptr, *m_recommendedServer = nullptr, *m_LastHistory = nullptr, *m_Message = nullptr;
    engine::Toggle* m_Toggle = nullptr;
    engine::Text* m_DescText = nullptr;
    engine::ScrollView* m_DescView = nullptr;
    Rows m_servers, m_roles;
    UIGridTool m_dynamicTabGrid;

    std::vector<Server> m_ServerInfos, m_recommendServers;
    std::vector<engine::Node*> m_tags;  // the fixed tabs, then one for each group
    Server m_LastServerInfo;
    int m_currentIndex = kRecommended;
    bool DefaultState = false;  // the player has accepted the user agreement on this device before
};

}  // namespace VurHotfixRunTime
