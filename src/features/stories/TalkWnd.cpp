#include "features/stories/TalkWnd.h"

#include "features/stories/ShowSpeaker.h"
#include "startup/log/Logger.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TalkWnd, WindowBase>();

void TalkWnd::AfterInit() {
    RegisterEventClick("Image_Mask", [this] { OnNext(); });
    RegisterEventClick("PassBtn", [this] { Close(); });
}

void TalkWnd::AfterShow() {
    mTalkIndex = 0;
    TalkBegin();
}

void TalkWnd::TalkBegin() {
    if (mTalkIndex >= mTalkId.size()) {
        if (mTalkId.empty()) Logger::LogError("No TalkId");
        return Close();
    }
    const auto [unit, text] = mTalkId[mTalkIndex];
    mTyping.Init(Find<engine::Text>("Text_Content", ShowSpeaker(*this, gameObject(), unit)));
    mTyping.StartEffect(CommonHelper::GetTranslate(text));
}

// Shows the whole page if it is still being written, else the next page.
void TalkWnd::OnNext() {
    if (mTyping.IsActive()) return mTyping.End();
    ++mTalkIndex;
    TalkBegin();
}

void TalkWnd::BeforeClose() {
    mTyping.End();
    mTalkId.clear();
    Game::EventMgr().Fire(TaskEvent::TalkEndEvent{});
}

}  // namespace VurHotfixRunTime
