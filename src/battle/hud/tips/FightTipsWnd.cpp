#include "battle/hud/tips/FightTipsWnd.h"

#include "engine/ui/Graphic.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightTipsWnd, WindowBase>();

namespace {
constexpr const char* kNames[]{"CTTips",    "CBTips",     "SkillTip_Left", "SkillTip_Right",
                               "FightTips", "MovingTips", "AutoTips"};
}

FightTips::Held FightTips::ShowAt(EPos pos, std::string text) {
    const auto held = std::make_shared<const std::string>(std::move(text));
    Game::WindowsMgr().CreateWindow<FightTipsWnd>()->mTexts[static_cast<size_t>(pos)] = held;
    Game::WindowsMgr().ShowWindow<FightTipsWnd>();
    return held;
}

void FightTipsWnd::AfterInit() {
    constexpr int kPlaysItself = 770;
    for (size_t spot = 0; spot < mSpots.size(); ++spot) mSpots[spot] = Find(kNames[spot]);
    RegisterEventClick("AutoTips", [] { TipsWnd::ShowText(kPlaysItself); });
}

void FightTipsWnd::Update(float) {
    for (size_t spot = 0; spot < mSpots.size(); ++spot)
        if (mSpots[spot] && mSpots[spot]->ActiveSelf() && mTexts[spot].expired()) return Refresh();
}

void FightTipsWnd::Refresh() {
    bool isEmpty = true;
    for (size_t spot = 0; spot < mSpots.size(); ++spot) {
        const auto shown = mTexts[spot].lock();
        SetActive(mSpots[spot], shown != nullptr);
        if (!shown) continue;
        isEmpty = false;
        if (!shown->empty()) SetText("Text_Tips", *shown, mSpots[spot]);
    }
    if (isEmpty) Close();
}

}  // namespace VurHotfixRunTime
