#pragma once
#include "ui/boxes/Curtain.h"
#include "ui/boxes/ILoadingWnd.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Covers the screen while the client waits for the server: shown and closed through the windows manager. After a change
// of scene it closes itself as soon as the new one can be seen.
class WaitingWnd final : public WindowBase, public ILoadingWnd {
public:
    WaitingWnd() { SetWindowType(EWindowType::Loading); }
    bool IsLoadAsync() const override { return false; }
    bool IsFinish() const override { return mIsResLoaded; }
    bool IsCurtain() const override { return mIsResLoaded; }
    void SetIsResLoaded(bool isLoaded) override {
        mIsResLoaded = isLoaded;
        if (isLoaded) mCurtain.Lift();
    }

protected:
    void AfterShow() override {
        mIsResLoaded = false;
        mCurtain.Down();
    }
    void Update(float) override;

private:
    Curtain mCurtain;
    bool mIsResLoaded = false;
};

}  // namespace VurHotfixRunTime
