#include "startup/screens/GameSplashUI.h"

#include "engine/Tween.h"
#include "engine/ui/Canvas.h"
#include "startup/basics/Utility.h"

namespace VurBaseFramework {

void GameSplashUI::AfterInit() {
    const engine::Node* list = Utility::GameObj::Find(RootGo(), "SplashList");
    if (!list) return;
    for (const auto& picture : list->Children()) mSplashGoList.emplace_back(picture.get());
}

void GameSplashUI::AfterShow() {
    for (engine::Node* picture : mSplashGoList) Utility::GameObj::SetActive(picture, false);
    mSplashIndex = 0;
    mIsFinish = false;
    ShowNext();
}

void GameSplashUI::Update(float deltaTime) {
    if (mIsFinish) return;
    mSplashTime -= deltaTime;
    if (mSplashTime <= 0) ShowNext();
}

void GameSplashUI::ComeToTop() {
    if (RootGo()) RootGo()->SetAsLastSibling();
}

void GameSplashUI::ShowNext() {
    if (mSplashIndex >= mSplashGoList.size()) {
        mIsFinish = true;
        if (const auto finished = FinishAction) finished();
        return;
    }
    engine::Node* next = mSplashGoList[mSplashIndex];
    Utility::GameObj::SetActive(next, true);
    mSplashTime = SPLASH_DURATION;
    if (mSplashIndex > 0) {
        mSplashTime += FADE_DURATION;
        engine::FadeTo(mSplashGoList[mSplashIndex - 1], 0, FADE_DURATION).SetRealTime();
        next->GetOrAdd<engine::CanvasGroup>()->alpha = 0;
        engine::FadeTo(next, 1, FADE_DURATION).SetRealTime();
    }
    ++mSplashIndex;
}

}  // namespace VurBaseFramework
