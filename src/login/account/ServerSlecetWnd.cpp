#include "login/account/ServerSlecetWnd.h"

#include <fmt/format.h>

#include "login/ConnectionController.h"
#include "login/LoginController.h"
#include "login/account/NoticeHost.h"
#include "login/roles/CreateRoleController.h"
#include "login/roles/RoleCard.h"
#include "protocol/CreateRole.h"
#include "protocol/Login.h"
#include "startup/basics/TimeHelper.h"
#include "ui/Window.h"
#include "ui/boxes/WaitingWnd.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ServerSlecetWnd, WindowBase>();

const SampleData sServers{[] {
    auto& login = Game::Get<LoginController>();
    constexpr std::array names{"听涛阁", "望月楼", "凌云渡", "归雁关", "半盏灯",
                               "观潮台", "渡川口", "长亭外", "雾隐礁"};
    for (size_t index = 0; index < names.size(); ++index) {
        auto server = std::make_shared<Msg::ServerInfo>();
        server->ServerName = names[index];
        server->ServerId = std::to_string(index + 1);
        server->Port = static_cast<uint32_t>(9000 + index);
        server->State = static_cast<int>(index % 4);
        server->Push = index < 3;
        login.m_ServerInfos.push_back(server);
    }
}};

// Returns "2026/03/08 21:05", as players in UTC+8 read their clocks.
std::string DateText(int64_t milliseconds) {
    const DateTime time = TimeHelper::GreenwishTime(milliseconds, false);
    return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}", time.Year(), time.Month(), time.Day(), time.Hour(),
                       time.Minute());
}

void TellConsentMissing() { TipsWnd::ShowText(31072); }

}  // namespace

void ServerSlecetWnd::AfterInit() {
    m_tab = Find("CC/Tab");
    m_dynamicTabGrid = UIGridTool(Find("DynamicTab"), Find("Tag"));
    m_servers.Use(Find("CC/ServerList/ServerView"));
    m_roles.Use(Find("CC/HaveRole/ServerView"));
    m_recommendedServer = Find("CC/RecommendedServer");
    m_LastHistory = Find("LastHistory", m_recommendedServer);
    m_Toggle = Find<engine::Toggle>("CC/PrivacyAgreement/Toggle");
    m_Message = Find("CC/Message");
    m_DescView = Find<engine::ScrollView>("CC/Message/MailView");
    m_DescText = Find<engine::Text>("CC/Message/MailView/Viewport/Desc_Text");

    for (int tab = 0; tab < kFirstGroup; ++tab)
        RegisterEventClick(m_tab->Child(static_cast<size_t>(tab)), [this, tab] { onTab(tab); });
    RegisterEventClick("CC/PrivacyAgreement/Text_Click1", [this] { ShowAgreement("user_agreement.txt"); });
    RegisterEventClick("CC/PrivacyAgreement/Text_Click2", [this] { ShowAgreement("privacy_policy.txt"); });
    for (const char* way : {"bgmask", "Button_Close"})
        RegisterEventClick(Find(way, m_Message), [this] { SetActive(m_Message, false); });
    RegisterEventClick(m_LastHistory, [this] { CheckWhether() ? Enter(m_LastServerInfo) : TellConsentMissing(); });
}

void ServerSlecetWnd::AfterShow() {
    const auto& login = Game::Get<LoginController>();
    DefaultState = FindByUID(UserAgreement::Read(), login.UID) != nullptr;
    m_Toggle->SetOn(DefaultState);
    m_currentIndex = kRecommended;
    ShowServers();
}

void ServerSlecetWnd::ShowServers() {
    m_ServerInfos = Game::Get<LoginController>().m_ServerInfos;
    ShowLastServer();
    RefreshServerList();
    m_recommendServers.clear();
    std::ranges::copy_if(m_ServerInfos, std::back_inserter(m_recommendServers),
                         [](const Server& server) { return server->Push == 1; });
    onTab(m_currentIndex < std::ssize(m_tags) ? m_currentIndex : kRecommended);
}

void ServerSlecetWnd::BeforeClose() {
    SetActive(m_Message, false);
    m_servers.Clear();
    m_roles.Clear();
}

// ---- The lists of servers and roles

void ServerSlecetWnd::ShowLastServer() {
    m_LastServerInfo = nullptr;
    const auto records = ServersInfo::Read();
    if (const auto* last = FindByUID(records, Game::Get<LoginController>().UID)) {
        const auto listed = std::ranges::find_if(
            m_ServerInfos, [&](const Server& server) { return server->Ip == last->Ip && server->Port == last->port; });
        if (listed != m_ServerInfos.end()) {
            m_LastServerInfo = *listed;
            SetText("Text_Name", m_LastServerInfo->ServerName, m_LastHistory);
            SetText("Text_Time", DateText(last->loginTime), m_LastHistory);
            ShowStatus(Find("Status", m_LastHistory), m_LastServerInfo->State);
        }
    }
    SetActive(m_LastHistory, m_LastServerInfo != nullptr);
}

void ServerSlecetWnd::ShowStatus(engine::Node* status, int state) {
    for (size_t mark = 0; status && mark < status->ChildCount(); ++mark)
        SetActive(status->Child(mark), static_cast<int>(mark) == state);
}

void ServerSlecetWnd::RefreshServerList() {
    const int count = static_cast<int>(m_ServerInfos.size());
    const int groups = (count + kGroupSize - 1) / kGroupSize;
    m_dynamicTabGrid.GenerateElem(groups);
    m_tags.clear();
    for (const auto& tab : m_tab->Children()) m_tags.push_back(tab.get());
    for (int group = 0; group < groups; ++group) {
        engine::Node* tab = m_dynamicTabGrid.Get(group);
        const int first = group * kGroupSize + 1, last = std::min(first + kGroupSize - 1, count);
        for (const char* look : {"bg", "Select"})
            SetText("Text", CommonHelper::Format(31073, first, last), Find(look, tab));
        RegisterEventClick(tab, [this, group] { onTab(kFirstGroup + group); });
        m_tags.push_back(tab);
    }
}

void ServerSlecetWnd::onTab(int index) {
    const bool isOther = std::exchange(m_currentIndex, index) != index;
    for (size_t tag = 0; tag < m_tags.size(); ++tag) SetActive("Select", static_cast<int>(tag) == index, m_tags[tag]);
    SetActive(m_recommendedServer, index == kRecommended);
    SetActive("CC/HaveRole", index == kOwnRoles);  // the list of roles must not catch touches on the servers
    if (isOther) {                                 // a list that is shown anew keeps its place
        m_roles.Clear();
        m_servers.Clear();
    }
    if (index == kOwnRoles)
        m_roles.Fill(Game::Get<LoginController>().m_RolesInfos,
                     [this](engine::Node* row, const Msg::CreatedRoleInfo& role) { RefreshByRoleCell(row, role); });
    else
        m_servers.Fill(ServersOf(index),
                       [this](engine::Node* row, const Msg::ServerInfo& server) { RefreshByServerCell(row, server); });
}

void ServerSlecetWnd::OnRoles() {
    if (IsVisible() && m_currentIndex == kOwnRoles) onTab(kOwnRoles);
}

std::vector<ServerSlecetWnd::Server> ServerSlecetWnd::ServersOf(int tab) const {
    if (tab < kFirstGroup) return m_recommendServers;
    const auto group = std::span(m_ServerInfos).subspan(static_cast<size_t>((tab - kFirstGroup) * kGroupSize));
    return {group.begin(), group.begin() + std::min<ptrdiff_t>(kGroupSize, std::ssize(group))};
}

void ServerSlecetWnd::RefreshByServerCell(engine::Node* row, const Msg::ServerInfo& server) {
    SetText("Text_Name", server.ServerName, row);
    ShowStatus(Find("Status", row), server.State);
    const auto listed = std::ranges::find_if(m_ServerInfos, [&](const Server& one) { return one.get() == &server; });
    RegisterEventClick(row, [this, chosen = *listed] { Enter(chosen); });
}

// Shows a role. A server that is no longer listed has no name, and counts as closed.
void ServerSlecetWnd::RefreshByRoleCell(engine::Node* row, const Msg::CreatedRoleInfo& role) {
    const Server server = getserver(role.ServerId);
    SetText("Text_Name", server ? server->ServerName : "", row);
    ShowStatus(Find("Status", row), server ? server->State : kLastOpenState + 1);
    ShowRole(row, role, *this);
    RegisterEventClick(row, [this, server, id = role.PlayerId, isLeaving = role.RemoveTime > 0] {
        constexpr int kIsBeingDeleted = 12163;
        isLeaving ? TipsWnd::ShowText(kIsBeingDeleted) : Enter(server, id);
    });
}

ServerSlecetWnd::Server ServerSlecetWnd::getserver(const std::string& serverId) const {
    const auto found =
        std::ranges::find(m_ServerInfos, serverId, [](const Server& server) { return server->ServerId; });
    return found == m_ServerInfos.end() ? nullptr : *found;
}

// ---- Choosing a server

bool ServerSlecetWnd::CheckWhether() const { return m_Toggle && m_Toggle->IsOn(); }

void ServerSlecetWnd::Enter(const Server& server, int64_t playerId) {
    if (!server || server->State > kLastOpenState) {
        TipsWnd::ShowTips("该服务器正在维护，请选择其他服务器！");
        return Game::Get<LoginController>().ReqServerList();  // it may be open again
    }
    if (!CheckWhether()) return TellConsentMissing();
    Close();
    if (!DefaultState) UserAgreement::Write({Game::Get<LoginController>().UID});
    // Drops an earlier choice, which may still wait for a server that refused the player.
    auto& roles = Game::Get<CreateRoleController>();
    roles.m_slecetRoleCallback = nullptr;
    if (playerId != 0) roles.m_slecetRoleCallback = [&roles, playerId] { roles.ReqEnterGame(playerId); };
    Connect(*server);
}

void ServerSlecetWnd::Connect(const Msg::ServerInfo& server) {
    Game::WindowsMgr().ShowWindow<WaitingWnd>();  // stays until the roles or the game can be shown
    ServersInfo::Write({Game::Get<LoginController>().UID, server.Ip, server.Port, TimeHelper::ClientNow()});
    Game::Get<ConnectionController>().ConnectServer(EServerType::Game, server.Ip, static_cast<int>(server.Port));
}

void ServerSlecetWnd::ShowAgreement(const char* name) {
    ShowNotice(name, m_DescText).Forget();
    m_DescView->ScrollToTop();
    SetActive(m_Message, true);
}

}  // namespace VurHotfixRunTime
