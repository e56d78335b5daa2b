#pragma once
#include "features/events/feasts/FeastController.h"
#include "ui/lists/Rows.h"
#include "ui/tips/CardFigure.h"

namespace VurHotfixRunTime {

// A feast: the goals of each day, the score with its rewards, and the follower or pet that it is about.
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
    int m_CurrentDay = 0;  // the chosen one; -1: none has come yet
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
