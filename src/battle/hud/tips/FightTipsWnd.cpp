#include "battle/hud/tips/FightTipsWnd.h"

#include "engine/ui/Graphic.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightTipsWnd, WindowBase>();

namespace {
constexpr const char* kSpots[]{"CTTips",    "CBTips",     "SkillTip_Left", "SkillTip_Right",
                               "FightTips", "MovingTips", "AutoTips"};
}

void FightTipsWnd::ShowAt(EPos pos, const std::string& text) {
    auto* window = Game::WindowsMgr().CreateWindow<FightTipsWnd>();
    window->mTexts[static_cast<size_t>(pos)] = text;
    Game::WindowsMgr().ShowWindow<FightTipsWnd>();
}

void FightTipsWnd::HideAt(EPos pos) {
    auto* window = Game::WindowsMgr().FindWindow<FightTipsWnd>();
    if (!window) return;
    window->mTexts[static_cast<size_t>(pos)].reset();
    if (std::ranges::none_of(window->mTexts, [](const auto& text) { return text.has_value(); }))
        Game::WindowsMgr().CloseWindow<FightTipsWnd>();
    else
        Game::WindowsMgr().ShowWindow<FightTipsWnd>();  // it may have been closed with others
}

void FightTipsWnd::AfterInit() {
    for (size_t spot = 0; spot < mSpots.size(); ++spot) mSpots[spot] = Find(kSpots[spot]);
}

void FightTipsWnd::AfterShow() { Refresh(); }

void FightTipsWnd::Refresh() {
    for (size_t spot = 0; spot < mSpots.size(); ++spot) {
        if (!mSpots[spot]) continue;
        mSpots[spot]->SetActive(mTexts[spot].has_value());
        auto* text = mSpots[spot]->Find<engine::Text>("Text_Tips");
        if (text && mTexts[spot]) text->SetText(*mTexts[spot]);
    }
}

}  // namespace VurHotfixRunTime
