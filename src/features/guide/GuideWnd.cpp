#include "features/guide/GuideWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "features/guide/GuideController.h"
#include "features/guide/GuideMaskWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideWnd, WindowBase>();
static const auto sMaskType = Describe<GuideMaskWnd, WindowBase>();

void GuideWnd::AfterInit() {
    mMaskGo = Find("Image_Mask");
    mMask.Init(mMaskGo);
    mSkipGo = Find("Button_Skip");
    mNextStep = Find("Button_NextStep");
    mTipsRootGo = Find("Tips");
    mTipsContentLab = Find<engine::Text>("Text_Content", mTipsRootGo);
    mTipsText = Find<engine::Text>("Text", mTipsRootGo);
    mHollowGo = Find("HollowRoot");
    mFocus = Find("FocusTrans", mHollowGo);
    mHighlightGo = Find("HighlightRoot");
    mHighlightMask.Init(Find("Mask_Highlight", mHighlightGo));
    mExtraNodes = Find("ExtraNodeRoot");
    RegisterEventClick(mMaskGo, &GuideWnd::OnClickMaskBtn);
    RegisterEventClick(Find("Mask_Highlight", mHighlightGo), &GuideWnd::OnClickMaskBtn);
    RegisterEventClick(mNextStep, &GuideWnd::OnNextStep);
    RegisterEventClick(mSkipGo, [] { Game::Get<GuideController>().SkipGuide(); });
}

void GuideWnd::AfterShow() {
    const auto has = [this](int bit) { return (mGuideData.GuideType & bit) != 0; };
    Game::Get<GuideController>().SetSkipClickGo(mSkipGo, mNextStep);
    SetActive(mMaskGo, mGuideData.IsShowMask);
    SetActive(mSkipGo, mGuideData.IsShowSkip);
    SetActive(mNextStep, mGuideData.isShowNextStep);
    SetActive(mTipsRootGo, has(EGuideType::Tips));
    mTipsRootGo->Rect()->SetAnchoredPosition(mGuideData.TipsOffset);
    mTipsContentLab->SetText(mGuideData.TipsContent);
    mTipsText->SetText(CommonHelper::GetTranslate(has(EGuideType::Hollow) ? 30048 : 30047));
    SetActive(mHollowGo, has(EGuideType::Hollow));
    if (has(EGuideType::Hollow)) RefreshHollow();
    mMask.SetTarget(has(EGuideType::Hollow) ? mFocus : nullptr);
    SetActive(mHighlightGo, has(EGuideType::Hightlight));
    mHighlightMask.SetTarget(mGuideData.HighlightObj);
    for (const auto& extra : mExtraNodes->Children()) extra->SetActive(extra->Name() == mGuideData.ExtraShowNodeName);
}

void GuideWnd::Update(float) {
    mHighlightMask.Follow();
    LetQuestionsPass();
}

// A question that comes meanwhile lies above the guide.
void GuideWnd::LetQuestionsPass() {
    const BoxWnd* question = BoxWnd::Open();
    if (question && !mOwnOrder) mOwnOrder = Order();
    if (!mOwnOrder) return;
    const int order = question ? question->Order() - 1 : *mOwnOrder;
    if (order != Order()) SetCanvsSortOrder(order);
    if (!question) mOwnOrder.reset();
}

void GuideWnd::RefreshHollow() {
    const engine::Vec3 place = mFocus->Parent()->PointToLocal(mGuideData.HollowPos);
    mFocus->SetLocalPosition({place.x + mGuideData.HollowOffset.x, place.y + mGuideData.HollowOffset.y, 0});
    mFocus->Rect()->SetSize(mGuideData.HollowSize);
    engine::Node* frame = Find("Image_Focus", mFocus);
    engine::KillTweens(frame);
    frame->SetLocalScale(engine::Vec3::One());
    engine::ScaleTo(frame, {1.08f, 1.08f, 1}, 0.6f).SetLoops(-1, true).SetRealTime();
}

// Where nothing else is waited for, any touch goes on.
void GuideWnd::OnClickMaskBtn() { Game::Get<GuideController>().TryStartNextGuide(); }

void GuideWnd::OnNextStep() {
    auto& guide = Game::Get<GuideController>();
    const GuideBase* row = GuideBaseManager::instance().Find(guide.GetCurrentID(), guide.GetCurrentStep());
    Game::WindowsMgr().CloseWindow(EWindowType::AllButMain);
    guide.TryStartNextGuide(row ? GuideBaseManager::instance().Find(row->ID, row->NextStep) : nullptr);
}

}  // namespace VurHotfixRunTime
