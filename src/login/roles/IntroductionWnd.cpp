#include "login/roles/IntroductionWnd.h"

#include "framework/assets/AudioManager.h"
#include "login/SystemDataAcquisitionController.h"
#include "login/roles/CreateRoleController.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/pictures/WndPlayEffectComponent.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<IntroductionWnd, WindowBase>();
constexpr int kVoice = 7, kMusic = 8, kEffect = 11;

std::string AudioName(int slot) {
    const auto* row = ActionAudioBaseManager::instance().Find(slot);
    return row ? row->AudioName : "";
}

}  // namespace

void IntroductionWnd::AfterInit() {
    RegisterEventClick("PassBtn", [this] { OnPassBtn(); });
    mWndPlayEffect = AddComponent<WndPlayEffectComponent>();
}

void IntroductionWnd::AfterShow() {
    mIsPassed = false;
    const std::string music = AudioName(kMusic);
    if (Game::AudioMgr().BackgroundMusic() != music) mMusicBefore = Game::AudioMgr().BackgroundMusic();
    Game::AudioMgr().PlayBackgroundMusic(music);
    ExMisID = Game::AudioMgr().Play2DSoundByNameEx(AudioName(kVoice), false);
    SetActive("Bg", true);
    SetActive("EffectParent", true);
    mWndPlayEffect->PlayEffect(kEffect, Find("EffectParent"), [this](auto*) { OnPassBtn(); });
}

void IntroductionWnd::BeforeClose() {
    mIsPassed = true;  // the effect's end is no pass any more
    mWndPlayEffect->ClearAllEffect();
    Game::AudioMgr().StopBackgroundMusic();
    Game::AudioMgr().StopSound(ExMisID);
    if (!mMusicBefore.empty()) Game::AudioMgr().PlayBackgroundMusic(mMusicBefore);  // the town goes on
}

// The button and the end of the effect both pass; once is enough.
void IntroductionWnd::OnPassBtn() {
    if (std::exchange(mIsPassed, true)) return;
    if (playerID > 0) Game::Get<CreateRoleController>().ReqEnterGame(playerID);
    Game::ControllerMgr().Reset();
    Game::WindowsMgr().ShowWindow<WaitingWnd>();
    const auto done = [this] {
        Game::WindowsMgr().CloseWindow<WaitingWnd>();
        Close();
    };
    Game::Get<SystemDataAcquisitionController>().ReqAcquisition(done, true);
}

}  // namespace VurHotfixRunTime
