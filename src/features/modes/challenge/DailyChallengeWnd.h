#pragma once
#include "features/followers/lineup/Embattle.h"
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"
#include "ui/lists/TagTool.h"
#include "ui/people/UnitItem.h"
#include "ui/shared/PlaysLeft.h"

struct DailyChallengeBase;
struct DailyChallengeTageBase;

namespace VurHotfixRunTime {

// Lets the player pick a daily challenge by kind, level and difficulty. He can fight it, win it without a fight if it
// was cleared before, or choose who fights.
class DailyChallengeWnd final : public WindowBase {
public:
    void InitData(int kind) { mCurrentTypeIndex = kind; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnChange();
    engine::Task<> Refresh();
    void ChangeTab(int kind);
    void ShowLevelTab(engine::Node* tab, int level);
    void ChangeLevelTab(int index);
    void ShowChallenge(engine::Node* cell, const ::DailyChallengeBase& row);
    void RefreshInfo(int id);
    void RefreshCount() { mPlays.Refresh(); }
    void RefreshFollowTeamn();
    Plays PlaysToday() const;

    void Fight();
    void AskToSweep();
    void Enter(bool isQuick);

    std::optional<TagTool> mTabList;
    Rows mLevelTabList, mDiffList, mUnitInfoGrid;
    UnitItems mUnits;
    PlaysLeft mPlays;
    const ::DailyChallengeTageBase* mKind = nullptr;
    int mCurrentTypeIndex = 0;
    engine::TaskScope mTasks;
};

}  // namespace VurHotfixRunTime
