#include "features/guide/GuideWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "features/guide/GuideController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideWnd, WindowBase>();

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
    SetActive(mMaskGo, mGuideData.IsShowMask && !has(EGuideType::Hightlight));  // a highlight has a mask of its own
    for (auto* side : mMaskGo->GetAllBelow<engine::Graphic>()) side->raycastTarget = !has(EGuideType::Drag);
    SetActive(mSkipGo, mGuideData.IsShowSkip);
    SetActive(mNextStep, mGuideData.isShowNextStep);
    SetActive(mTipsRootGo, has(EGuideType::Tips));
    mTipsRootGo->Rect()->SetAnchoredPosition(mGuideData.TipsOffset);
    mTipsContentLab->SetText(mGuideData.TipsContent);
    SetActive(mTipsText, !has(EGuideType::Drag));  // hides "touch to go on": the step asks for a drag
    mTipsText->SetText(CommonHelper::GetTranslate(has(EGuideType::Hollow) ? 30048 : 30047));
    SetActive(mHollowGo, has(EGuideType::Hollow));
    if (has(EGuideType::Hollow)) ShowHollow();
    mMask.SetTarget(has(EGuideType::Hollow) ? mFocus : nullptr);
    SetActive(mHighlightGo, has(EGuideType::Hightlight));
    mHighlightMask.SetTarget(mGuideData.HighlightObj);
    for (const auto& extra : mExtraNodes->Children()) extra->SetActive(extra->Name() == mGuideData.ExtraShowNodeName);
}

void GuideWnd::Update(float) {
    if (mGuideData.HollowObj) RefreshHollow();  // the widget's window may still be moving
    mMask.Follow();
    mHighlightMask.Follow();
    if (mGuideData.HighlightObj) KeepTipsClear(*mGuideData.HighlightObj);
    LetQuestionsPass();
}

// Puts the guide below an open question, and back to its own place once the question is closed.
void GuideWnd::LetQuestionsPass() {
    const BoxWnd* question = BoxWnd::Open();
    if (question && !mOwnOrder) mOwnOrder = Order();
    if (!mOwnOrder) return;
    const int order = question ? question->Order() - 1 : *mOwnOrder;
    if (order != Order()) SetCanvsSortOrder(order);
    if (!question) mOwnOrder.reset();
}

void GuideWnd::ShowHollow() {
    mFocus->Rect()->SetSize(mGuideData.HollowSize);
    RefreshHollow();
    engine::Node* frame = Find("Image_Focus", mFocus);
    engine::KillTweens(frame);
    frame->SetLocalScale(engine::Vec3::One());
    engine::ScaleTo(frame, {1.08f, 1.08f, 1}, 0.6f).SetLoops(-1, true).SetRealTime();
}

void GuideWnd::RefreshHollow() {
    if (mGuideData.HollowObj) {
        const auto corners = mGuideData.HollowObj->Rect()->WorldCorners();
        mGuideData.HollowPos = (corners[0] + corners[2]) * 0.5f;
    }
    const engine::Vec3 place = mFocus->Parent()->PointToLocal(mGuideData.HollowPos);
    mFocus->SetLocalPosition({place.x + mGuideData.HollowOffset.x, place.y + mGuideData.HollowOffset.y, 0});
    KeepTipsClear(*mFocus);
}

// If the words would cover the shown widget, moves them below or above it, where there is more room.
void GuideWnd::KeepTipsClear(const engine::Node& shown) {
    constexpr float kGap = 24;
    auto& tips = *mTipsRootGo->Rect();
    tips.SetAnchoredPosition(mGuideData.TipsOffset);
    const engine::Vec3 place = tips.node()->LocalPosition();
    engine::Rect words = tips.LocalRect();
    words.x += place.x;
    words.y += place.y;
    const auto corners = shown.Rect()->WorldCorners();
    const engine::Node* parent = tips.node()->Parent();
    const engine::Vec3 from = parent->PointToLocal(corners[0]), to = parent->PointToLocal(corners[2]);
    const engine::Rect frame{from.x, from.y, to.x - from.x, to.y - from.y};
    if (words.Intersect(frame).Size().x <= 0 || words.Intersect(frame).Size().y <= 0) return;
    const engine::Rect screen = mMaskGo->Rect()->LocalRect();
    const bool isBelow = from.y - screen.Min().y > screen.Max().y - to.y;
    const float away = kGap + words.Size().y / 2;
    tips.node()->SetLocalPosition({place.x, isBelow ? from.y - away : to.y + away, 0});
}

// Starts the next step. Only touches that may end the step arrive here: its filters stop all others.
void GuideWnd::OnClickMaskBtn() { Game::Get<GuideController>().TryStartNextGuide(); }

void GuideWnd::OnNextStep() {
    auto& guide = Game::Get<GuideController>();
    const GuideBase* row = GuideBaseManager::instance().Find(guide.GetCurrentID(), guide.GetCurrentStep());
    Game::WindowsMgr().CloseWindow(EWindowType::AllButMain);
    guide.TryStartNextGuide(row ? GuideBaseManager::instance().Find(row->ID, row->NextStep) : nullptr);
}

}  // namespace VurHotfixRunTime
