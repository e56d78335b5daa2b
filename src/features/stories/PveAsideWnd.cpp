#include "features/stories/PveAsideWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "framework/assets/AudioManager.h"
#include "tables/catalogue/Scenes.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PveAsideWnd, WindowBase>();

void PveAsideWnd::AfterShow() {
    if (!mAsideBase) return;
    auto* words = Find<engine::Text>("Text_Desc");
    words->SetText(mAsideBase->Desc);
    words->node()->Rect()->SetAnchoredPosition({});
    mLines = std::max(words->LineCount(), 1);
    mLine = 0;
    mSwitchTime = 0;
    if (!mAsideBase->Audio.empty()) mAsideID = Game::AudioMgr().Play2DSoundByNameEx(mAsideBase->Audio, false);
}

void PveAsideWnd::BeforeClose() { Game::AudioMgr().StopSound(std::exchange(mAsideID, 0)); }

void PveAsideWnd::Update(float deltaTime) {
    constexpr float kSwitchTime = 4, kMoves = 0.3f;
    mSwitchTime += deltaTime;
    if (mSwitchTime < kSwitchTime) return;
    mSwitchTime = 0;
    if (++mLine >= mLines) return Close();
    auto* words = Find<engine::Text>("Text_Desc");
    const float line = words->PreferredHeight(words->node()->Rect()->Size().x) / static_cast<float>(mLines);
    engine::MoveAnchored(words->node(), {0, line * static_cast<float>(mLine)}, kMoves).SetRealTime();
}

}  // namespace VurHotfixRunTime
