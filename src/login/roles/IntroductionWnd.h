#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The narrated beginning of a character's next life. After it everything is fetched from the server anew.
class IntroductionWnd final : public WindowBase {
public:
    // The role to enter the game with; 0: it is in the game.
    void InitData(int64_t id) { playerID = id; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnPassBtn();
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
    int64_t playerID = 0;
    int64_t ExMisID = 0;  // the narration's sound
    std::string mMusicBefore;
    bool mIsPassed = false;
};

}  // namespace VurHotfixRunTime
