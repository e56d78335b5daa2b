/*
 * Covers waits with a loading screen. LoadingWnd passes its loaded flag to the bar each frame;
 * once the bar is full, it lifts the curtain, whose Step decides when the window closes.
 * WaitingOtherWnd has no bar and stays until Lift is called. Two start steps open LoadingWnd and
 * later mark it as loaded.
 */
#include "ui/boxes/LoadingWnd.h"

#include <random>

#include "engine/Outside.h"
#include "engine/ui/Controls.h"
#include "framework/StartStep.h"
#include "framework/registry/Registry.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<LoadingWnd, WindowBase>();
const auto sOtherType = Describe<WaitingOtherWnd, WindowBase>();

// The loading screen covers the loading of the tables when the game starts.
const StartStep sShow{StartStage::LoadingWindow, [](engine::Node*) { Game::WindowsMgr().ShowWindow<LoadingWnd>(); }};
const StartStep sLoaded{StartStage::Tables,
                        [](engine::Node*) {
                            if (auto* loading = Game::WindowsMgr().FindWindow<LoadingWnd>())
                                loading->SetIsResLoaded(true);
                        },
                        1000};

constexpr int kFirstHint = 847, kLastHint = 922;

int Random(int first, int last) {
    static std::minstd_rand random{engine::Outside::Seed()};
    return std::uniform_int_distribution(first, last)(random);
}

std::string RandomHint() { return CommonHelper::GetTranslate(Random(kFirstHint, kLastHint)); }

}  // namespace

void LoadingWnd::AfterInit() {
    mProgressBar = Find<engine::Slider>("CB/Slider_Progress");
    mLabel_Tip = Find<engine::Text>("CB/Label_Tip");
}

void LoadingWnd::AfterShow() {
    // Clears what the last showing left. SetIsResLoaded must therefore be called after the window
    // is shown, or its value is lost here.
    mFinish = mIsResLoaded = false;
    mCurtain.Down();
    mProgress.Start();
    mProgressBar->SetValue(0);
    mLabel_Tip->SetText(RandomHint());
}

void LoadingWnd::Update(float deltaTime) {
    if (mProgress.IsFull()) {
        mFinish = true;
        // Runs every frame from here on, but a count already begun goes on. The window closes on
        // the 13th step at the earliest and on the 61st at the latest.
        mCurtain.Lift();
        if (mCurtain.Step()) Close();
        return;
    }
    mProgressBar->SetValue(mProgress.Step(mIsResLoaded));
    if (mLabel_Tip->Value().empty()) mLabel_Tip->SetText(RandomHint());  // empty until the table of texts has loaded
}

void WaitingOtherWnd::AfterShow() {
    SetActive("Slider_Progress", false);
    SetText("Label_Tip", RandomHint());
    mCurtain.Down();
}

// Only starts the curtain's count; Update closes the window once pictures and fonts are ready.
void WaitingOtherWnd::Lift() {
    if (auto* waiting = Game::WindowsMgr().FindWindow<WaitingOtherWnd>()) waiting->mCurtain.Lift();
}

void WaitingOtherWnd::Update(float) {
    if (mCurtain.Step()) Close();
}

}  // namespace VurHotfixRunTime
