#pragma once
#include "ui/framework/TabWindowBase.h"

namespace VurHotfixRunTime {

// The skill hall, a page of the buildings' window with pages of its own.
class BuildingSkillWnd final : public TabWindowBase {
public:
    const char* BundleName() const override { return "Building_SkillWnd"; }
    void InitData(int page) {
        if (page >= 0 && page <= 2) mOpenIndex = page;
    }

protected:
    void AfterInit() override { SetTabRoot(Find("Tab")); }
    void InitSubWindow() override { AddPages(Find("Info")); }
    void AfterShow() override;
    void BeforeClose() override { mOpenIndex = 0; }

private:
    int mOpenIndex = 0;
};

}  // namespace VurHotfixRunTime
