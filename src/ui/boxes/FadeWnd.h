#pragma once
#include "ui/framework/WindowBase.h"

namespace engine {
class Graphic;
}

namespace VurHotfixRunTime {

// Fades to black or from black within half a second: ShowWindow<FadeWnd>(isFade2Black, isCloseOnFinish). Without
// isCloseOnFinish, the last colour stays.
class FadeWnd final : public WindowBase {
public:
    FadeWnd() { SetWindowType(EWindowType::None); }
    bool IsLoadAsync() const override { return false; }
    void InitData(bool isFade2Black, bool isCloseOnFinish);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    static constexpr float FADE_TIME = 0.5f;
    engine::Graphic* mFadeImg = nullptr;
    bool mIsFade2Black = false, mIsCloseOnFinish = false;
    float mFadeTime = 0;  // seconds left
};

}  // namespace VurHotfixRunTime
