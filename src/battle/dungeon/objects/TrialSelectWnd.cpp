/*
 * Lets the player stop a moving pointer on a bar and turns its place into a bad, better or best
 * result. ShowBar derives the bar's parts and the pointer's speed from the chosen test, and Update
 * moves the pointer until a click or the end of the countdown calls SettleResult. That shows the
 * player's own result and sends it; the server's event then brings everybody's results and closes
 * the window after a pause.
 */
#include "battle/dungeon/objects/TrialSelectWnd.h"

#include "battle/dungeon/objects/AttrTestChooseWnd.h"
#include "battle/run/PveBattleController.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "engine/RectTransform.h"
#include "protocol/PVE.h"
#include "tables/catalogue/Characters.h"
#include "ui/Window.h"
#include "world/ExtraParams.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TrialSelectWnd, WindowBase>();

using Result = Msg::AttrTestType;
constexpr float kToSee = 3;  // seconds to look at the results

void TrialSelectWnd::InitData(std::shared_ptr<Msg::L2C_NoticeAttrTestChooseResult> notice,
                              std::shared_ptr<Msg::MapObjectData> object, const AttrTestChooseTextBase* text) {
    mData = std::move(notice);
    mObjData = std::move(object);
    mAttrTestChooseTextBase = text;
}

void TrialSelectWnd::AfterInit() {
    TeamDecisionWnd::AfterInit();
    RegisterEventClick("bgmask", [this] { SettleResult(); });
}

void TrialSelectWnd::AfterShow() {
    TeamDecisionWnd::AfterShow();
    ShowTeam({"Succeed", "Fail", "Crit"});
    if (!mData) return;
    SetText("Question", mAttrTestChooseTextBase ? mAttrTestChooseTextBase->topic : std::string());
    SetActive("StopTips", true);
    ShowBar();
    Listen<PveBattleCtrlEvents::SrvNoticeAttrTestResultEvent>(&TrialSelectWnd::OnResult);
}

// Returns the bar's parts. The best part is a twentieth of the success part, or leastCritPercent if that is more.
TrialSelectWnd::Parts TrialSelectWnd::PartsOf(float successPercent, int leastCritPercent) {
    // Turns percentages into fractions of the bar. 60 percent with a least part of 5 gives max(3,
    // 5) = 5, so crit 0.05 and success 0.6; 120 percent gives crit 0.06 and success capped at 1.
    return {std::max(successPercent * 0.05f, static_cast<float>(leastCritPercent)) * 0.01f,
            std::min(successPercent * 0.01f, 1.0f)};
}

Result TrialSelectWnd::Parts::At(float place) const {
    // Success has to be tested first, because crit can be the larger part: with 2 percent and a
    // least part of 5, place 0.03 lies within crit but is still bad.
    if (place > success) return Result::AttrTestBad;
    return place <= crit ? Result::AttrTestBest : Result::AttrTestBetter;
}

void TrialSelectWnd::ShowBar() {
    const auto* test = AttrTestChooseBaseManager::instance().Find(mData->AttrChooseId);
    if (!test) return;
    mParts = PartsOf(SuccessPercent(*test), test->criPer);
    // Limited to the success part, to match At(), which gives no best result beyond it.
    Find<engine::Image>("CritPart")->SetFillAmount(std::min(mParts.crit, mParts.success));
    Find<engine::Image>("SucceedPart")->SetFillAmount(mParts.success);
    // When the time runs out, the pointer is stopped where it is, just as by a click.
    CountDown(SecondsUntil(mData->TimeStamp), [this] { SettleResult(); });
    // A higher attribute slows the pointer down. Multiplying before the whole-number division
    // keeps more of the value. A speed of 1500 and a calm of 250 make 1.75 seconds for one way.
    const int calm = static_cast<int>(TestedAttribute(*test)) * 100 / ExtraParams::TrapResForDivSpeedFactor;
    mSwing.Start(static_cast<float>(test->speed + calm) / 1000);
    ShowPointer();
}

void TrialSelectWnd::Update(float deltaTime) {
    TeamDecisionWnd::Update(deltaTime);
    if (!mSwing.IsMoving()) return;
    mSwing.Update(deltaTime);
    ShowPointer();
}

void TrialSelectWnd::ShowPointer() {
    auto* pointer = Find<engine::RectTransform>("Pointer");
    const float width = Find<engine::RectTransform>("PointerRoot")->Size().x;
    // Stretches the place over the root's width: 0.25 of 400 gives x = 100. The height stays
    // unchanged.
    pointer->SetAnchoredPosition({mSwing.Place() * width, pointer->AnchoredPosition().y});
}

void TrialSelectWnd::SettleResult() {
    // A click and the countdown can both get here; the moving pointer serves as the mark that
    // nothing has been settled yet, so the result is sent only once per swing.
    if (!mSwing.IsMoving() || !mObjData) return;
    mSwing.Stop();
    StopCountdown();
    SetActive("StopTips", false);
    const Result result = mParts.At(mSwing.Place());
    if (const auto* text = mAttrTestChooseTextBase)
        TipsWnd::ShowTips(result == Result::AttrTestBad    ? text->test2
                          : result == Result::AttrTestBest ? text->test3
                                                           : text->test1);
    // Shown at once, without waiting for the server; OnResult sets the portrait again from the
    // server's data.
    ShowResult(OwnPortrait(), result);
    Game::Get<PveBattleController>().ReqClearupMapObj(mObjData->MapObjectID,
                                                      [result](auto& request) { request.AttrTestType = result; });
}

void TrialSelectWnd::ShowResult(engine::Node* portrait, Result result) {
    if (!portrait) return;
    SetActive("Succeed", result == Result::AttrTestBetter, portrait);
    SetActive("Fail", result == Result::AttrTestBad, portrait);
    SetActive("Crit", result == Result::AttrTestBest, portrait);
}

void TrialSelectWnd::OnResult(const PveBattleCtrlEvents::SrvNoticeAttrTestResultEvent& event) {
    for (const auto& one : event.Data->AttrTestResult)
        if (one) ShowResult(PortraitOf(one->PlayerId), one->AttrTestType);
    CloseAfter(kToSee);
}

void TrialSelectWnd::BeforeClose() {
    TeamDecisionWnd::BeforeClose();
    // With the pointer stopped and the object dropped, a late SettleResult returns at its first
    // check and sends nothing.
    mSwing.Stop();
    mData = nullptr;
    mObjData = nullptr;
}

}  // namespace VurHotfixRunTime
