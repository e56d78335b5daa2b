#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The window of gifts: each kind has a page, registered in the page's own file (TabPage). When the open page's event
// ends, another page opens.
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
