#include "ui/boxes/TipsWnd.h"

#include "engine/RectTransform.h"
#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "framework/registry/Registry.h"
#include "startup/log/Logger.h"
#include "ui/boxes/LoadingWnd.h"
#include "ui/boxes/WaitingWnd.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<TipsWnd, WindowBase>();

constexpr int kCycle = 14;  // row of MessyBase: hundredths of a second between two tips
constexpr float kSeen = 2.2f, kFades = 0.3f, kMoves = 0.2f;
constexpr float kFolded = 0.4f, kDistance = 46;

// The tips' distance from the upper edge. Where another window shows a line there, the tips use `below` of kLines.
constexpr float kPlace = -84;
constexpr struct {
    const char *window, *line;
    float below;
} kLines[]{
    {"FightTipsWnd", "FightTips", -164}, {"FightActionTipsWnd", "Ground", -164}, {"SystemRadioWnd", "Board", -138}};

float Place() {
    for (const auto& [name, line, below] : kLines) {
        const auto* window = Game::WindowsMgr().FindWindowByName(name);
        const engine::Node* told = window && window->IsVisible() ? window->gameObject()->Find(line) : nullptr;
        if (told && told->ActiveSelf()) return below;
    }
    return kPlace;
}

// Whether a loading screen hides the tips.
bool IsCovered() {
    const auto& windows = Game::WindowsMgr();
    const std::initializer_list<const WindowBase*> covers{
        windows.FindWindow<LoadingWnd>(), windows.FindWindow<WaitingOtherWnd>(), windows.FindWindow<WaitingWnd>(),
        windows.FindWindowByName("CompetitionWnd_Loading")};
    return std::ranges::any_of(covers, [](const auto* window) { return window && window->IsVisible(); });
}

}  // namespace

void TipsWnd::ShowTips(const std::string& content) { Game::WindowsMgr().ShowWindow<TipsWnd>(content); }

void TipsWnd::AfterInit() {
    Objects.clear();  // these tips belonged to a view that is gone
    Queue.clear();
    mTipsNode = Find("TipsNode");
    mTips = Find("Tips");
    SetActive(mTips.get(), false);
    if (const int hundredths = CommonHelper::GetNumber(kCycle, 0); hundredths > 0)
        mCycle = static_cast<float>(hundredths) / 100;
    else
        Logger::LogWarningFormat("MessyBase {0} holds no time between two tips", kCycle);
}

void TipsWnd::InitData(const std::string& content) {
    const bool waits = std::find(mTipsString.begin(), mTipsString.end(), content) != mTipsString.end();
    constexpr size_t kMost = 20;  // tips that wait; later ones would come too late to make sense
    if (!waits && mTipsString.size() < kMost) mTipsString.push_back(content);
}

void TipsWnd::Update(float deltaTime) {
    constexpr size_t kAtOnce = 2;  // more tips would cover what stands below them
    if (IsCovered()) return;
    mShowTime += deltaTime;
    mTipsNode->Rect()->SetAnchoredPosition({0, Place()});
    if (mTipsString.empty()) {
        if (mShowTime >= DISPLAY_DURATION) Close();
    } else if (mShowTime >= mCycle && Objects.size() < kAtOnce) {
        mShowTime = 0;
        StartTip();
    }
}

// Unfolds the new tip; those that still show make room and hang below it.
void TipsWnd::StartTip() {
    engine::Ref<engine::Node> tip;
    while (!tip && !Queue.empty()) {
        tip = Queue.front();
        Queue.pop_front();
    }
    if (!tip) tip = mTips->Clone(mTipsNode);
    for (size_t below = Objects.size(); below-- > 0;)
        engine::MoveAnchored(Objects[below], {0, -kDistance * static_cast<float>(Objects.size() - below)}, kMoves)
            .SetRealTime();
    Objects.push_back(tip);

    tip->SetActive(true);
    tip->Rect()->SetAnchoredPosition({});
    tip->SetLocalScale({kFolded, 1, 1});
    tip->GetOrAdd<engine::CanvasGroup>()->alpha = 1;
    if (auto* text = tip->Find<engine::Text>("TipsText")) text->SetText(mTipsString.front());
    mTipsString.pop_front();
    engine::FadeTo(tip, 0, kFades).SetDelay(kSeen - kFades).SetRealTime();
    engine::ScaleTo(tip, engine::Vec3::One(), kSeen)
        .SetEase(engine::Ease::OutExpo)
        .SetRealTime()
        .OnComplete([this, tip] {
            if (tip) EndTip(tip);  // else the tip was destroyed with its window
        });
}

void TipsWnd::EndTip(const engine::Ref<engine::Node>& tip) {
    std::erase_if(Objects, [&tip](const auto& one) { return one.get() == tip.get(); });
    if (!tip) return;
    engine::KillTweens(tip);
    tip->SetActive(false);
    Queue.push_back(tip);
}

void TipsWnd::BeforeClose() { mTipsString.clear(); }

}  // namespace VurHotfixRunTime
