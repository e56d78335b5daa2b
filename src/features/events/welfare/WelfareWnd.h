#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// All that the player is given: a page for each kind, added by whoever gives (TabPage). What ends while he looks at it
// makes room for the next.
//
//   static const TabPage sPage{"WelfareWnd_Supply", "WelfareWnd", 3, {.mark = MarkTab<Build_Bubble::Welfare, ...>}};
class WelfareWnd final : public TabWindowBase {
public:
    WelfareWnd() { SetWindowType(EWindowType::Tips); }
    void InitData(int tab) { mOpenTab = tab; }

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override { mOpenTab = 0; }
    void UpdateOneSecond(float time) override;

private:
    void OpenFrom(int wanted);

    int mOpenTab = 0;
};

}  // namespace VurHotfixRunTime
