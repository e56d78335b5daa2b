#include "features/stories/PvePlotWnd.h"

#include "engine/Shown.h"
#include "engine/Tween.h"
#include "features/stories/ShowSpeaker.h"
#include "ui/Window.h"
#include "world/camera/CameraHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PvePlotWnd, WindowBase>();

namespace {

constexpr int kEnemy = 4302;
constexpr float kStands = 3;  // seconds that a written page stays, and that the fade takes

struct Page {
    int unit;
    bool isNamed;  // false: the speaker's name shows as question marks
    int text;
    bool isRoundNext = false;
};
constexpr Page kPages[] = {{kPlayerSpeaks, true, 31000},        {kPlayerSpeaks, true, 31001},
                           {kPlayerSpeaks, false, 31002, true}, {kEnemy, true, 31003},
                           {kPlayerSpeaks, false, 31004, true}, {kEnemy, true, 31005}};
constexpr int kFade = std::size(kPages), kDarkUntil = 2;

}  // namespace

void PvePlotWnd::AfterInit() {
    RegisterEventClick("Skip", [this] { End(); });
}

void PvePlotWnd::BeforeClose() {
    m_Step = -1;
    mTime.reset();
    mTyping.End();
    m_TalkEnd = {};
}

void PvePlotWnd::NextStep() {
    ++m_Step;
    mTime.reset();
    SetActive("Image_Mask", m_Step < kDarkUntil);
    SetActive("Image_Mask2", m_Step == kFade);
    SetActive("Talk", m_Step < kFade);
    if (m_Step < kFade)
        ShowPage();
    else
        FadeOut();
}

void PvePlotWnd::ShowPage() {
    const Page& page = kPages[m_Step];
    if (m_Step == kDarkUntil) CameraHelper::OldFilmUICamera(true);
    engine::Node* panel = ShowSpeaker(*this, gameObject(), page.unit);
    if (!page.isNamed) SetText("NameText", "？？？", panel);
    mTyping.Init(Find<engine::Text>("Text_Content", panel));
    mTyping.StartEffect(CommonHelper::GetTranslate(page.text), [this] { mTime = kStands; });
}

void PvePlotWnd::FadeOut() {
    engine::Node* white = Find("Image_Mask2");
    engine::SetOpacity(white, 0);
    engine::FadeTo(white, 1, kStands).SetRealTime();
    mTime = kStands;
}

void PvePlotWnd::Update(float deltaTime) {
    mTyping.Update(deltaTime);
    if (!mTime || (*mTime -= deltaTime) > 0) return;
    mTime.reset();
    OnPageOver();
}

void PvePlotWnd::OnPageOver() {
    SetActive("Talk", false);
    if (m_Step >= kFade) return End();
    if (!kPages[m_Step].isRoundNext) return NextStep();
    if (const auto tell = m_TalkEnd) tell(false);  // a copy: the callback may show this window again
}

void PvePlotWnd::End() {
    const auto tell = std::exchange(m_TalkEnd, {});
    Close();
    if (tell) tell(true);
}

}  // namespace VurHotfixRunTime
