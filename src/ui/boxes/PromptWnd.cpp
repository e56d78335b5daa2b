#include "ui/boxes/PromptWnd.h"

#include "engine/ui/Graphic.h"
#include "framework/Game.h"
#include "framework/registry/Registry.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PromptWnd, WindowBase>();

void PromptWnd::AfterInit() { mTipContentText = Find<engine::Text>("TipsText"); }

void PromptWnd::AfterShow() {
    mTipContentText->SetText(mContentStr);
    mShowTime = 0;
}

void PromptWnd::Update(float deltaTime) {
    mShowTime += deltaTime;
    if (mShowTime >= DISPLAY_DURATION) Close();
}

}  // namespace VurHotfixRunTime
