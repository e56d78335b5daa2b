#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct DailyGrowBase;

namespace VurHotfixRunTime {

// What makes the player stronger, by kinds, and the way there. It lists what is open to him.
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
