#pragma once
#include "features/stories/StoryController.h"
#include "ui/framework/WindowBase.h"
#include "ui/widgets/UITypewriter.h"

namespace VurHotfixRunTime {

// Shows a talk page by page: the player stands on the left, whoever he talks to on the right.
class TalkWnd final : public WindowBase {
public:
    TalkWnd() { SetWindowType(EWindowType::Main); }
    bool IsLoadAsync() const override { return false; }  // a talk that never opened would block what waits for its end
    void InitData(const std::vector<TalkId>& talk) { mTalkId = talk; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override { mTyping.Update(deltaTime); }

private:
    static constexpr float CHARS_PER_SECOND = 0.05f;  // seconds for each character
    void TalkBegin();
    void OnNext();

    UITypewriter mTyping{CHARS_PER_SECOND};
    std::vector<TalkId> mTalkId;
    size_t mTalkIndex = 0;
};

}  // namespace VurHotfixRunTime
