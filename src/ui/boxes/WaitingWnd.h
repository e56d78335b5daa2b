#pragma once
#include "ui/boxes/ILoadingWnd.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Covers the screen while the client waits for the server: shown and closed through the windows manager.
class WaitingWnd final : public WindowBase, public ILoadingWnd {
public:
    WaitingWnd() { SetWindowType(EWindowType::Loading); }
    bool IsLoadAsync() const override { return false; }
    bool IsFinish() const override { return IsResLoaded; }
    void SetIsResLoaded(bool isLoaded) override { IsResLoaded = isLoaded; }

    bool IsResLoaded = false;

protected:
    void AfterShow() override { IsResLoaded = false; }
};

}  // namespace VurHotfixRunTime
