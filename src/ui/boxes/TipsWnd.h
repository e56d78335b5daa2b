#pragma once
#include <deque>

#include "ui/framework/WindowBase.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

// Short lines that float over the screen, one after the other.
//
//   TipsWnd::ShowTips("金币不足");
//   TipsWnd::ShowText(12125);                  // by the text's id; further values fill its placeholders
class TipsWnd final : public WindowBase {
public:
    TipsWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "PromptWnd"; }
    bool IsLoadAsync() const override { return false; }
    void InitData(const std::string& content);

    static void ShowTips(const std::string& content);
    template <class... A>
    static void ShowText(int id, const A&... values) {
        ShowTips(CommonHelper::Format(id, values...));
    }

protected:
    void AfterInit() override;
    void BeforeClose() override;
    void Update(float deltaTime) override;

private:
    static constexpr float DISPLAY_DURATION = 5.0f;
    void StartTip();
    void EndTip(const engine::Ref<engine::Node>& tip);

    float mShowTime = 10, mCycle = 0.2f;  // seconds since the last tip began, and between two tips
    engine::Ref<engine::Node> mTips, mTipsNode;
    std::deque<std::string> mTipsString;
    std::vector<engine::Ref<engine::Node>> Objects;  // tips on the screen
    std::deque<engine::Ref<engine::Node>> Queue;     // tips to be used again
};

}  // namespace VurHotfixRunTime
