#pragma once
#include "ui/framework/TabWindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// The hall for players without a team: the open teams, beside a page for each kind of battle.
class TeamWnd final : public TabWindowBase {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void OnUpdateTeam();

    Rows mTeams;
};

}  // namespace VurHotfixRunTime
