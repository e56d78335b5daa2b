#include "features/settings/SettingWnd.h"

#include "framework/assets/AudioManager.h"
#include "login/ReconnectHelper.h"
#include "startup/Game.h"
#include "startup/host/PlatformBase.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SettingWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Setting", .press = [] { OpenWindow("SettingWnd"); }}};

void SettingWnd::AfterInit() {
    mVoice = Find("CC/offset/Voice");
    RegisterEventClick("CC/offset/Button", [] { OnLogOut(); });
    RegisterEventClick("CC/offset/Button_Cloese", [this] { Close(); });
    RegisterEventClick(mVoice, [this] {
        Game::AudioMgr().SetVolume(AudioManager::SoundVolume() > 0 ? 0.0f : 1.0f);
        ShowVoice();
    });
    ShowVoice();
}

void SettingWnd::ShowVoice() {
    const bool isOn = AudioManager::SoundVolume() > 0;
    SetActive("Open", isOn, mVoice);
    SetActive("Cloes", !isOn, mVoice);
}

void SettingWnd::OnLogOut() {
    ReconnectHelper::LeaveGame();
    VurBaseFramework::Game::platform().SDKLogout();
}

}  // namespace VurHotfixRunTime
