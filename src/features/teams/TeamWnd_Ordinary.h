#pragma once
#include "features/teams/TeamPage.h"
#include "ui/lists/UIGridTool.h"

struct ChapterBase;

namespace VurHotfixRunTime {

// Shows the chapters; a touch on a chapter unfolds its missions.
class TeamWnd_Ordinary final : public TeamPage {
public:
    void InitData(int mode) { mMode = mode; }  // 1 normal, 2 nightmare

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void ShowAll() override;
    bool CanCreate(const ::BattleBase& battle) const override;

private:
    void RefreshChapter();
    void Unfold(int chapter);  // unfolds the chapter, or folds it again
    void ShowMission(engine::Node* row, int battleId);
    void ShowTeams(int battleId);
    std::vector<int> Missions(const ChapterBase& chapter) const;

    int mMode = 1;
    int mOpen = kNone;  // the place of the unfolded chapter
    UIGridTool mChapters, mMissions;
};

}  // namespace VurHotfixRunTime
