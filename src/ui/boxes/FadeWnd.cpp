/*
 * Fades a black image by deriving its alpha from the time left. InitData must run before
 * AfterShow, which picks the starting alpha by the direction.
 */
#include "ui/boxes/FadeWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "framework/registry/Registry.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FadeWnd, WindowBase>();

void FadeWnd::InitData(bool isFade2Black, bool isCloseOnFinish) {
    mIsFade2Black = isFade2Black;
    mIsCloseOnFinish = isCloseOnFinish;
}

void FadeWnd::AfterInit() { mFadeImg = Find<engine::RawImage>("RawImage_Fade"); }

void FadeWnd::AfterShow() {
    mFadeTime = FADE_TIME;
    mFadeImg->color = {0, 0, 0, mIsFade2Black ? 0.0f : 1.0f};
}

void FadeWnd::Update(float deltaTime) {
    if (mFadeTime <= 0) return;
    const float left = std::max(mFadeTime - deltaTime, 0.0f);
    mFadeTime = left;
    // With 0.125 s left of 0.5, alpha is 0.75 towards black and 0.25 from black.
    mFadeImg->color.a = mIsFade2Black ? 1 - left / FADE_TIME : left / FADE_TIME;
    if (left <= 0 && mIsCloseOnFinish) Close();
}

}  // namespace VurHotfixRunTime
