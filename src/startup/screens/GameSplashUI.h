#pragma once
#include "startup/screens/UIBase.h"

namespace VurBaseFramework {

// Shows pictures one after the other, each fading into the next.
class GameSplashUI final : public UIBase {
public:
    static constexpr float SPLASH_DURATION = 1.5f, FADE_DURATION = 0.5f;
    // Called when the last picture has had its time; forgotten when the screen is closed before.
    std::function<void()> FinishAction;

    void Update(float deltaTime) override;
    // Puts the splash in front of all screens that are shown by now.
    void ComeToTop();

private:
    std::string ResName() const override { return "GameSplashUI"; }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { FinishAction = nullptr; }
    void ShowNext();

    std::vector<engine::Ref<engine::Node>> mSplashGoList;
    float mSplashTime = 0;
    size_t mSplashIndex = 0;  // the next picture to show
    bool mIsFinish = false;
};

}  // namespace VurBaseFramework
