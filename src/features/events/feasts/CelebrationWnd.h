#pragma once
#include "features/events/feasts/FeastController.h"
#include "ui/lists/Rows.h"
#include "ui/tips/CardFigure.h"

namespace VurHotfixRunTime {

// The window of a feast: each day's goals, the score with its rewards, and the follower or pet that is the main prize.
class FeastWnd : public WindowExtendCreateUnit {
protected:
    using Feast = FeastController& (*)();
    explicit FeastWnd(Feast feast) : mFeast(feast) { SetWindowType(EWindowType::Tips); }
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnTab(int day);
    void Refresh();
    void RefreshTabs();
    void RefreshScore();
    void RefreshTaskList();
    void ShowTimeLeft();

    const Feast mFeast;
    Showcase mPrize;
    Rows mGoals;
    int m_CurrentDay = 0;  // the chosen day, from 0; negative before the first day
};

class CelebrationWnd final : public FeastWnd {
public:
    CelebrationWnd();
};

class ReturnWnd final : public FeastWnd {
public:
    ReturnWnd();
};

}  // namespace VurHotfixRunTime
