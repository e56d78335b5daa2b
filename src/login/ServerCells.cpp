#include "login/ServerCells.h"

#include "engine/ui/Graphic.h"
#include "login/LoginController.h"
#include "login/RoleCard.h"
#include "login/ServerSlecetWnd.h"
#include "protocol/CreateRole.h"
#include "protocol/Login.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

ServerSlecetWnd& Window() { return *Game::WindowsMgr().CreateWindow<ServerSlecetWnd>(); }

void ShowServer(engine::Node* cell, const Msg::ServerInfo& server) {
    cell->Find<engine::Text>("Text_Name")->SetText(server.ServerName);
    ServerSlecetWnd::ShowStatus(cell->Find("Status"), server.State);
}

}  // namespace

void ServerCell::Find() {
    PointerListener::Get(node())->click.Set([this](auto&) { Window().Enter(Window().ServerAt(index)); });
}

void ServerCell::RefreshData() {
    if (const auto server = Window().ServerAt(index)) ShowServer(node(), *server);
}

void RoleCell::Find() {
    PointerListener::Get(node())->click.Set([this](auto&) {
        const auto role = Game::Get<LoginController>().m_RolesInfos.at(static_cast<size_t>(index));
        Window().Enter(Window().getserver(role->ServerId), role->PlayerId);
    });
}

// A role on a server that is no longer listed shows no server and cannot be chosen.
void RoleCell::RefreshData() {
    const auto& role = *Game::Get<LoginController>().m_RolesInfos.at(static_cast<size_t>(index));
    const auto server = Window().getserver(role.ServerId);
    Child<engine::Text>("Text_Name")->SetText(server ? server->ServerName : "");
    ServerSlecetWnd::ShowStatus(Child("Status"), server ? server->State : -1);
    ShowRole(node(), role, *this);
}

void LoopServerInfo::Find() {
    PointerListener::Get(node())->click.Set([this](auto&) {
        const auto server = Game::Get<LoginController>().GetServerInfo(index);
        if (Window().IsVisible())
            Window().Enter(server);
        else if (server && server->State <= ServerSlecetWnd::kLastOpenState)
            ServerSlecetWnd::Connect(*server);
    });
}

void LoopServerInfo::RefreshData() {
    if (const auto server = Game::Get<LoginController>().GetServerInfo(index)) ShowServer(node(), *server);
}

}  // namespace VurHotfixRunTime
