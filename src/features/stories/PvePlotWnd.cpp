#include "features/stories/PvePlotWnd.h"

#include "engine/Shown.h"
#include "engine/Tween.h"
#include "features/character/CharacterDataController.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "world/hud/CameraHelper.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PvePlotWnd, WindowBase>();

namespace {

constexpr int kPlayer = 1, kEnemy = 4302;
constexpr float kStands = 3;  // seconds of a page that is written, and of the fade

struct Page {
    int unit;
    bool isNamed;  // else nobody knows yet who speaks
    int text;
    bool isRoundNext = false;
};
constexpr Page kPages[] = {{kPlayer, true, 31000},       {kPlayer, true, 31001}, {kPlayer, false, 31002, true},
                           {kEnemy, true, 31003},        {kPlayer, false, 31004, true},
                           {kEnemy, true, 31005}};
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
    engine::Node *role = Find("Role"), *npc = Find("Npc");
    SetActive(role, page.unit == kPlayer);
    SetActive(npc, page.unit != kPlayer);
    engine::Node* panel = page.unit == kPlayer ? role : npc;
    const auto& character = Game::Get<CharacterDataController>();
    const UnitBase* speaker = page.unit == kPlayer ? character.UnitBase() : UnitBaseManager::instance().Find(page.unit);
    const std::string name = page.unit == kPlayer ? character.Name() : speaker ? speaker->Name : "";
    SetText("NameText", page.isNamed ? name : "？？？", panel);
    SetIcon("Icon", EIconType::Unit, speaker ? speaker->bust : "", panel);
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
    if (const auto tell = m_TalkEnd) tell(false);  // which may show the window again
}

void PvePlotWnd::End() {
    const auto tell = std::exchange(m_TalkEnd, {});
    Close();
    if (tell) tell(true);
}

}  // namespace VurHotfixRunTime
