#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The tavern, a page of the buildings' window: where one rests, cooks, eats and listens.
class TavernWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_TavernWnd"; }

protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
};

}  // namespace VurHotfixRunTime
