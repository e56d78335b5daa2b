#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The smithy: a page of the buildings' window that has pages itself, each registered by its feature.
class EquipMentWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_EquipMentWnd"; }

protected:
    void AfterInit() override { SetTabRoot(Find("Content", Find("TabView"))); }
    void InitSubWindow() override { AddPages(Find("Info")); }
};

}  // namespace VurHotfixRunTime
