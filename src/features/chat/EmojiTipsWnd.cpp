#include "features/chat/EmojiTipsWnd.h"

#include "features/chat/ChatLine.h"
#include "ui/Window.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<EmojiTipsWnd, WindowBase>();

void EmojiTipsWnd::AfterInit() {
    mCells.Use(Find("Content"), Find("EmojiItem"));
    mCells.OnSelect([this](int64_t index) {
        const auto chosen = std::exchange(mChosen, nullptr);
        Close();
        if (chosen) chosen(Game::Get<MemeHelper>().Memes()[static_cast<size_t>(index)].code);
    });
    OnPressOutside(Find("Bg"), [this] { Close(); });
}

void EmojiTipsWnd::AfterShow() {
    mCells.Deselect();
    mCells.Fill(Game::Get<MemeHelper>().Memes(), [this](engine::Node* cell, const MemeHelper::Meme& meme) {
        ChatLine::OfText(meme.code).ShowOn(Find<engine::Text>("Meme", cell));
    });
    TipsHelper::AnchorPosition(Find("Bg")->Rect(), mTouched);
}

}  // namespace VurHotfixRunTime
