#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"

namespace VurHotfixRunTime {

// The page of the points activity: the goals that bring points, and the chests that points open.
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
