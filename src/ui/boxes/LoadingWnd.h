#pragma once
#include "ui/boxes/Curtain.h"
#include "ui/boxes/ILoadingWnd.h"
#include "ui/boxes/LoadingBar.h"
#include "ui/framework/WindowBase.h"

namespace engine {
class Slider;
class Text;
}  // namespace engine

namespace VurHotfixRunTime {

// The loading screen: its bar runs up to some point and waits there for SetIsResLoaded(true); then it fills, and the
// window closes itself as soon as the scene below can be seen.
//
//   auto* loading = Game::WindowsMgr().ShowWindow<LoadingWnd>();
//   ...                                                          // later: loading->SetIsResLoaded(true);
//   if (loading->IsFinish()) GoOn();
class LoadingWnd final : public WindowBase, public ILoadingWnd {
public:
    LoadingWnd() { SetWindowType(EWindowType::Loading); }
    bool IsLoadAsync() const override { return false; }
    bool IsFinish() const override { return mFinish; }
    bool IsCurtain() const override { return mFinish; }
    void SetIsResLoaded(bool isLoaded) override { mIsResLoaded = isLoaded; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    engine::Slider* mProgressBar = nullptr;
    LoadingBar mProgress;
    Curtain mCurtain;
    engine::Text* mLabel_Tip = nullptr;
    bool mFinish = false, mIsResLoaded = false;
};

// Shows the loading screen while the server prepares a dungeon run. Whoever opened it closes it with Lift.
class WaitingOtherWnd final : public WindowBase {
public:
    WaitingOtherWnd() { SetWindowType(EWindowType::Loading); }
    const char* BundleName() const override { return "LoadingWnd"; }
    bool IsLoadAsync() const override { return false; }
    static void Lift();

protected:
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    Curtain mCurtain;
};

}  // namespace VurHotfixRunTime
