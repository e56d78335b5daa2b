#pragma once
#include "features/guide/GuideData.h"
#include "features/guide/GuideMask.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

// An ordinary step of a guide: darkens the screen, frames what the player is to touch, and tells him why.
class GuideWnd final : public WindowBase {
public:
    GuideWnd() { SetWindowType(EWindowType::Guide); }
    bool IsLoadAsync() const override { return false; }
    void InitData(const GuideData& data) { mGuideData = data; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    void ShowHollow();
    void RefreshHollow();
    void KeepTipsClear(const engine::Node& shown);
    void LetQuestionsPass();
    static void OnClickMaskBtn();
    static void OnNextStep();

    GuideData mGuideData;
    std::optional<int> mOwnOrder;  // own sort order while a question lies above
    GuideMask mMask, mHighlightMask;
    engine::Node *mMaskGo = nullptr, *mSkipGo = nullptr, *mNextStep = nullptr, *mTipsRootGo = nullptr;
    engine::Node *mHollowGo = nullptr, *mFocus = nullptr, *mHighlightGo = nullptr, *mExtraNodes = nullptr;
    engine::Text *mTipsContentLab = nullptr, *mTipsText = nullptr;
};

}  // namespace VurHotfixRunTime
