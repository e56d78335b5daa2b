#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct DailyGrowBase;

namespace VurHotfixRunTime {

// Lists the ways to become stronger, by kind, with a button that leads to each. Ways not unlocked yet are left out.
class DailyGrowWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowChildren(int tag);
    void ShowChild(engine::Node* cell, const ::DailyGrowBase& row);

    Rows mTags, mChildren;
};

}  // namespace VurHotfixRunTime
