#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The skill hall, a page of the buildings' window with pages of its own.
class BuildingSkillWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_SkillWnd"; }

protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
};

}  // namespace VurHotfixRunTime
