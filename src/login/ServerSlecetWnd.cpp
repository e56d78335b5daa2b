#include "login/ServerSlecetWnd.h"

#include <fmt/format.h>

#include "login/ConnectionController.h"
#include "login/CreateRoleController.h"
#include "login/LoginController.h"
#include "login/NoticeHost.h"
#include "login/ServerCells.h"
#include "protocol/CreateRole.h"
#include "protocol/Login.h"
#include "startup/TimeHelper.h"
#include "ui/Window.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowPreview.h"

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

// "2026/03/08 21:05", as players in UTC+8 read their clocks.
std::string DateText(int64_t milliseconds) {
    const DateTime time = TimeHelper::GreenwishTime(milliseconds, false);
    return fmt::format("{:04}/{:02}/{:02} {:02}:{:02}", time.Year(), time.Month(), time.Day(), time.Hour(),
                       time.Minute());
}

constexpr int kClosed = 31191;  // text

void AskForConsent() { TipsWnd::ShowText(31072); }

}  // namespace

void ServerSlecetWnd::AfterInit() {
    m_tab = FindByPath("CC/Tab");
    m_dynamicTabGrid = UIGridTool(Find("DynamicTab"), Find("Tag"));
    m_LoopServerScrollRect = ServerCell::UseIn(FindByPath<engine::RecyclingList>("CC/ServerList/ServerView"));
    m_LoopRoleScrollRect = RoleCell::UseIn(FindByPath<engine::RecyclingList>("CC/HaveRole/ServerView"));
    m_recommendedServer = FindByPath("CC/RecommendedServer");
    m_LastHistory = Find("LastHistory", m_recommendedServer);
    m_Toggle = FindByPath<engine::Toggle>("CC/PrivacyAgreement/Toggle");
    m_Message = FindByPath("CC/Message");
    m_DescView = FindByPath<engine::ScrollView>("CC/Message/MailView");
    m_DescText = FindByPath<engine::Text>("CC/Message/MailView/Viewport/Desc_Text");

    for (int tab = 0; tab < kFirstGroup; ++tab)
        RegisterEventClick(m_tab->Child(static_cast<size_t>(tab)), [this, tab] { onTab(tab); });
    RegisterEventClick(FindByPath("CC/PrivacyAgreement/Text_Click1"), [this] { ShowAgreement("user_agreement.txt"); });
    RegisterEventClick(FindByPath("CC/PrivacyAgreement/Text_Click2"), [this] { ShowAgreement("privacy_policy.txt"); });
    RegisterEventClick(Find("bgmask", m_Message), [this] { SetActive(m_Message, false); });
    RegisterEventClick(m_LastHistory, [this] { CheckWhether() ? Enter(m_LastServerInfo) : AskForConsent(); });
}

void ServerSlecetWnd::AfterShow() {
    const auto& login = Game::Get<LoginController>();
    DefaultState = FindByUID(UserAgreement::Read(), login.UID) != nullptr;
    m_Toggle->SetOn(DefaultState);
    m_ServerInfos = login.m_ServerInfos;
    ShowLastServer();
    RefreshServerList();
    m_recommendServers.clear();
    std::ranges::copy_if(m_ServerInfos, std::back_inserter(m_recommendServers),
                         [](const Server& server) { return server->Push == 1; });
    onTab(kRecommended);
}

void ServerSlecetWnd::BeforeClose() {
    SetActive(m_Message, false);
    m_LoopServerScrollRect->Fill(0);
    m_LoopRoleScrollRect->Fill(0);
    Game::Get<LoginController>().m_RolesInfos.clear();
}

// ---- The lists

void ServerSlecetWnd::ShowLastServer() {
    m_LastServerInfo = nullptr;
    const auto records = ServersInfo::Read();
    if (const auto* last = FindByUID(records, Game::Get<LoginController>().UID)) {
        const auto listed = std::ranges::find_if(
            m_ServerInfos, [&](const Server& server) { return server->Ip == last->Ip && server->Port == last->port; });
        if (listed != m_ServerInfos.end()) {
            m_LastServerInfo = *listed;
            Find<engine::Text>("Text_Name", m_LastHistory)->SetText(m_LastServerInfo->ServerName);
            Find<engine::Text>("Text_Time", m_LastHistory)->SetText(DateText(last->loginTime));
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
            Find<engine::Text>("Text", Find(look, tab))->SetText(CommonHelper::Format(31073, first, last));
        RegisterEventClick(tab, [this, group] { onTab(kFirstGroup + group); });
        m_tags.push_back(tab);
    }
}

void ServerSlecetWnd::onTab(int index) {
    m_currentIndex = index;
    for (size_t tag = 0; tag < m_tags.size(); ++tag)
        SetActive(Find("Select", m_tags[tag]), static_cast<int>(tag) == index);
    SetActive(m_recommendedServer, index == kRecommended);
    SetActive(m_LoopRoleScrollRect->node(), index == kOwnRoles);  // else it takes the touches meant for the servers

    int servers = 0, roles = 0;
    if (index == kOwnRoles)
        roles = static_cast<int>(Game::Get<LoginController>().m_RolesInfos.size());
    else
        while (ServerAt(servers)) ++servers;
    m_LoopRoleScrollRect->Fill(roles, 0);
    m_LoopServerScrollRect->Fill(servers, 0);
}

ServerSlecetWnd::Server ServerSlecetWnd::ServerAt(int row) const {
    const bool isGroup = m_currentIndex >= kFirstGroup;
    if (isGroup && row >= kGroupSize) return nullptr;
    const auto& servers = isGroup ? m_ServerInfos : m_recommendServers;
    const auto at = static_cast<size_t>(isGroup ? (m_currentIndex - kFirstGroup) * kGroupSize + row : row);
    return at < servers.size() ? servers[at] : nullptr;
}

ServerSlecetWnd::Server ServerSlecetWnd::getserver(const std::string& serverId) const {
    const auto found =
        std::ranges::find(m_ServerInfos, serverId, [](const Server& server) { return server->ServerId; });
    return found == m_ServerInfos.end() ? nullptr : *found;
}

// ---- The choice

bool ServerSlecetWnd::CheckWhether() const { return m_Toggle && m_Toggle->IsOn(); }

void ServerSlecetWnd::Enter(const Server& server, int64_t playerId) {
    if (!server) return;
    if (server->State > kLastOpenState) return TipsWnd::ShowText(kClosed);
    if (!CheckWhether()) return AskForConsent();
    Close();
    if (!DefaultState) UserAgreement::Write({Game::Get<LoginController>().UID});
    if (playerId != 0)
        Game::Get<CreateRoleController>().m_slecetRoleCallback = [playerId] {
            Game::Get<CreateRoleController>().ReqEnterGame(playerId);
        };
    Connect(*server);
}

void ServerSlecetWnd::Connect(const Msg::ServerInfo& server) {
    Game::WindowsMgr().ShowWindow<WaitingWnd>();  // until there is something to see
    ServersInfo::Write({Game::Get<LoginController>().UID, server.Ip, server.Port, TimeHelper::ClientNow()});
    Game::Get<ConnectionController>().ConnectServer(EServerType::Game, server.Ip, static_cast<int>(server.Port));
}

void ServerSlecetWnd::ShowAgreement(const char* name) {
    ShowNotice(name, m_DescText).Forget();
    m_DescView->ScrollToTop();
    SetActive(m_Message, true);
}

}  // namespace VurHotfixRunTime
