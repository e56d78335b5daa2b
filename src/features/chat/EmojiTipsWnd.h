#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// All emoticons to choose from, beside the button that was touched. It closes with the choice.
class EmojiTipsWnd final : public WindowBase {
public:
    EmojiTipsWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(engine::Node* touched, std::function<void(const std::string& code)> chosen) {
        mTouched = touched;
        mChosen = std::move(chosen);
    }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mChosen = nullptr; }

private:
    Rows mCells;
    engine::Ref<engine::Node> mTouched;
    std::function<void(const std::string& code)> mChosen;
};

}  // namespace VurHotfixRunTime
