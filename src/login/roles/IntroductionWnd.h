#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// Plays the introduction to a character's new life, with music and a voice, once the player is in the town.
class IntroductionWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnPassBtn();
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
    int64_t ExMisID = 0;  // the id of the narration's sound
    std::string mMusicBefore;
};

}  // namespace VurHotfixRunTime
