#include "features/chat/ChatSystemWnd.h"

#include "features/settings/SettingController.h"
#include "protocol/Setting.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<ChatSystemWnd, WindowBase>();

struct Switch {
    const char* name;
    int32_t Msg::ChatSetting::*wish;
};
constexpr Switch kSwitches[]{{"System", &Msg::ChatSetting::ReceiveSystemMsg},
                             {"World", &Msg::ChatSetting::ReceiveWorldMsg},
                             {"Team", &Msg::ChatSetting::ReceiveTeamMsg},
                             {"Stranger", &Msg::ChatSetting::ReceiveStrangerMsg}};

}  // namespace

void ChatSystemWnd::AfterInit() {
    RegisterEventClick("Button_Cloese", [this] { OnCloseBtn(); });
}

// Shows which kinds of chat the player wants to hear; until the server has told, all switches are on.
void ChatSystemWnd::AfterShow() {
    const auto& wishes = Game::Get<SettingController>().ChatSetting();
    for (const Switch& one : kSwitches)
        Find<engine::Toggle>(one.name)->SetOn(!wishes || (*wishes).*one.wish == 1, false);
}

void ChatSystemWnd::OnCloseBtn() {
    auto wishes = std::make_shared<Msg::ChatSetting>();
    for (const Switch& one : kSwitches) (*wishes).*one.wish = Find<engine::Toggle>(one.name)->IsOn() ? 1 : 0;
    Game::Get<SettingController>().ReqSetting(Msg::SettingModule::ChatSetting, std::move(wishes));
    Close();
}

}  // namespace VurHotfixRunTime
