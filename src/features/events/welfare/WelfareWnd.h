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

protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    int TabFor(int wanted) override;
    void UpdateOneSecond(float time) override;
};

}  // namespace VurHotfixRunTime
