#pragma once
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Logs each step of its life, to try out how windows are shown and closed.
class TestWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
};

}  // namespace VurHotfixRunTime
