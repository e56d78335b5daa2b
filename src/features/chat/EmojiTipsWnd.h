#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows all emoticons beside the button that was touched. The window closes when one is chosen.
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
