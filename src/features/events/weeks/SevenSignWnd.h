#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/rewards/GoalRow.h"

struct SevenDayBase;
struct SevenDayRewardBase;

namespace VurHotfixRunTime {

class WndPlayEffectComponent;

// The window of the first seven days: their gifts, and below them the tasks of the chosen day.
class SevenSignWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void Refresh();
    void ShowDay(engine::Node* cell, const ::SevenDayRewardBase& day);
    void Select(int day);
    void OnClickDay(engine::Node* cell, const ::SevenDayRewardBase& day);
    GoalRow::Goal GoalOf(const ::SevenDayBase& task);
    void GoTo(const ::SevenDayBase& task);

    Rows mDays, mMissions;
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
