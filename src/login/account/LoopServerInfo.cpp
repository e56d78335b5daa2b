#include "login/account/LoopServerInfo.h"

#include "engine/ui/Graphic.h"
#include "login/LoginController.h"
#include "login/account/ServerSlecetWnd.h"
#include "protocol/Login.h"
#include "ui/framework/PointerListener.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

void LoopServerInfo::Find() {
    PointerListener::SetClick(node(), [this] {
        auto& window = *Game::WindowsMgr().CreateWindow<ServerSlecetWnd>();
        const auto server = Game::Get<LoginController>().GetServerInfo(index);
        if (window.IsVisible())
            window.Enter(server);
        else if (server && server->State <= ServerSlecetWnd::kLastOpenState)
            ServerSlecetWnd::Connect(*server);
    });
}

void LoopServerInfo::RefreshData() {
    const auto server = Game::Get<LoginController>().GetServerInfo(index);
    if (!server) return;
    Child<engine::Text>("Text_Name")->SetText(server->ServerName);
    ServerSlecetWnd::ShowStatus(Child("Status"), server->State);
}

}  // namespace VurHotfixRunTime
