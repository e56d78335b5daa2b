#include "login/roles/IntroductionWnd.h"

#include "features/guide/GuideController.h"
#include "framework/assets/AudioManager.h"
#include "login/roles/CreateRoleController.h"
#include "tables/catalogue/Presentation.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/Hub.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<IntroductionWnd, WindowBase>();
constexpr int kVoice = 7, kMusic = 8, kEffect = 11;

const Greeting sNewLife{[] { return Game::Get<CreateRoleController>().HasNewLife; },
                        [] {
                            Game::Get<CreateRoleController>().HasNewLife = false;
                            return Game::WindowsMgr().ShowWindow<IntroductionWnd>() != nullptr;
                        }};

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
    const std::string music = AudioName(kMusic);
    if (Game::AudioMgr().BackgroundMusic() != music) mMusicBefore = Game::AudioMgr().BackgroundMusic();
    Game::AudioMgr().PlayBackgroundMusic(music);
    ExMisID = Game::AudioMgr().Play2DSoundByNameEx(AudioName(kVoice), false);
    SetActive("Bg", true);
    SetActive("EffectParent", true);
    mWndPlayEffect->PlayEffect(kEffect, Find("EffectParent"), [this](auto*) { OnPassBtn(); });
}

void IntroductionWnd::BeforeClose() {
    mWndPlayEffect->ClearAllEffect();
    Game::AudioMgr().StopBackgroundMusic();
    Game::AudioMgr().StopSound(ExMisID);
    if (!mMusicBefore.empty()) Game::AudioMgr().PlayBackgroundMusic(mMusicBefore);  // the town's music goes on
}

// Closes the window, by the button or at the end of the effect. The first time, starts a guide to the new life.
void IntroductionWnd::OnPassBtn() {
    Close();
    auto& guide = Game::Get<GuideController>();
    if (guide.CheckAndStartActionGuide(EActionGuideType::FirstTransfer))
        guide.ReqActionGuideDone(EActionGuideType::FirstTransfer);
}

}  // namespace VurHotfixRunTime
