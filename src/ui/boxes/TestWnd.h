#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Says in the log what happens to it: to try out the life of windows.
class TestWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
};

}  // namespace VurHotfixRunTime
