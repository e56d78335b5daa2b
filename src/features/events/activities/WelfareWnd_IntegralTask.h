#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// The activity of points: chests that open one after the other, and the goals that bring points.
class WelfareWnd_IntegralTask final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void RefreshBox();
    void RefreshList();

    std::unique_ptr<TagTool> mTags;
    UIGridTool mChests;
    Rows mGoals;
};

}  // namespace VurHotfixRunTime
