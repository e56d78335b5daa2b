#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The tavern's page among the buildings, with tabs to rest, cook, eat and hear stories.
class TavernWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_TavernWnd"; }

protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
};

}  // namespace VurHotfixRunTime
