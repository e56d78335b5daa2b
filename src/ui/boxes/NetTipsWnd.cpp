#include "ui/boxes/NetTipsWnd.h"

#include "framework/registry/Registry.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<NetTipsWnd, WindowBase>();

void NetTipsWnd::ShowNetBox(EStyle style, const std::string& content, Handle confirmHandle, Handle cancelHandle) {
    auto* box = Game::WindowsMgr().ShowWindow<NetTipsWnd>();
    box->SetShowData(style, content, std::move(confirmHandle), std::move(cancelHandle));
}

void NetTipsWnd::Withdraw() {
    if (auto* box = Game::WindowsMgr().FindWindow<NetTipsWnd>()) box->BoxWnd::OnClose();
}

}  // namespace VurHotfixRunTime
