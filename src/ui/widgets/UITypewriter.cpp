#include "ui/widgets/UITypewriter.h"

#include "engine/ui/Graphic.h"

namespace VurHotfixRunTime {

namespace {

// Returns the end of the character at this place; a tag like <color=...> counts with the character behind it.
size_t NextCharacter(std::string_view text, size_t at) {
    while (at < text.size() && text[at] == '<') {
        const size_t end = text.find('>', at);
        if (end == std::string_view::npos) break;
        at = end + 1;
    }
    if (at < text.size()) ++at;
    while (at < text.size() && (text[at] & 0xC0) == 0x80) ++at;
    return at;
}

}  // namespace

void UITypewriter::Init(engine::Text* displayText) {
    mDisplayText = displayText;
    if (displayText) displayText->SetText({});
}

void UITypewriter::StartEffect(std::string words, std::function<void()> finishHandle) {
    mTime = 0;
    mCurrentPos = 0;
    mWords = std::move(words);
    mIsActive = true;
    mFinishHandle = std::move(finishHandle);
    if (mDisplayText) mDisplayText->SetText({});
}

void UITypewriter::Update(float deltaTime) {
    if (!mIsActive || !mDisplayText) return;
    mTime += deltaTime;
    if (mTime < mSecondsPerCharacter) return;
    while (mTime >= mSecondsPerCharacter && mCurrentPos < mWords.size()) {
        mTime -= mSecondsPerCharacter;
        mCurrentPos = NextCharacter(mWords, mCurrentPos);
    }
    if (mCurrentPos >= mWords.size()) return Finish();
    mDisplayText->SetText(mWords.substr(0, mCurrentPos));
}

void UITypewriter::End() {
    mIsActive = false;
    mTime = 0;
    mCurrentPos = 0;
    if (mDisplayText) mDisplayText->SetText(mWords);
}

void UITypewriter::Finish() {
    if (!mIsActive) return;
    End();
    if (const auto handle = std::exchange(mFinishHandle, nullptr)) handle();
}

}  // namespace VurHotfixRunTime
