#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

// Shows the talk around the fight that opens the story, in parts between rounds that play by themselves. Each showing
// goes on where the last one stopped. Calls talkEnd with true at the end, with false when the next round is to play.
class PvePlotWnd final : public WindowBase {
public:
    PvePlotWnd() { SetWindowType(EWindowType::Main); }
    bool IsLoadAsync() const override { return false; }
    void InitData(std::function<void(bool isOver)> talkEnd) { m_TalkEnd = std::move(talkEnd); }

protected:
    void AfterInit() override;
    void AfterShow() override { NextStep(); }
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    void NextStep();
    void ShowPage();
    void FadeOut();
    void OnPageOver();
    void End();

    std::function<void(bool)> m_TalkEnd;
    UITypewriter mTyping{0.05f};
    int m_Step = -1;
    std::optional<float> mTime;  // seconds until the page or the fade is over
};

}  // namespace VurHotfixRunTime
