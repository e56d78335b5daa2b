#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// Shows one line of text for three seconds; a new line takes its place.
class PromptWnd final : public WindowBase {
public:
    PromptWnd() { SetWindowType(EWindowType::Tips); }
    bool IsLoadAsync() const override { return false; }
    void InitData(const std::string& content) { mContentStr = content; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    static constexpr float DISPLAY_DURATION = 3.0f;
    engine::Text* mTipContentText = nullptr;
    std::string mContentStr;
    float mShowTime = 0;
};

}  // namespace VurHotfixRunTime
