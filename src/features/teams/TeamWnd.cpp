/*
 * Shows the list of open teams beside tabs of battle pages. The pages are child windows that send
 * the requests for teams; the answer arrives as AllTeamInfoEvent, upon which OnUpdateTeam reads
 * the list from TeamController and refills the rows. Pages and list thus share no data directly.
 */
#include "features/teams/TeamWnd.h"

#include "engine/ui/TextLayout.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamDungeon.h"
#include "features/teams/TeamPage.h"
#include "features/teams/TeamWndEvent.h"
#include "features/teams/TeamWnd_Ordinary.h"
#include "protocol/NewTeam.h"
#include "tables/catalogue/Battles.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TeamWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_Team",
                                .press = [] { Game::Get<TeamController>().ReqTeamJudgeInfo(); },
                                .unlock = {{ClientBuildingType::Team}}}};

namespace {

TeamController& Teams() { return Game::Get<TeamController>(); }

std::string TitleOf(const Msg::TeamJudgeListInfo& team) {
    // An unknown battle gives an empty title. Treasure data takes precedence over the boss format;
    // a boss "X" with monster level 40 otherwise reads "Lv40.X".
    const auto* battle = BattleBaseManager::instance().Find(team.CheckPoint);
    if (!battle) return "";
    return !team.TeamTreasureData && battle->levelType == BattleBase::Boss
               ? engine::Format("Lv{0}.{1}", battle->monsterLv, battle->name)
               : DungeonTitle(*battle, team.TeamTreasureData);
}

}  // namespace

void TeamWnd::AfterInit() {
    // Tabs 0 and 1 share one page, so InitData has to tell it which is meant, as 1 or 2. For the
    // other pages the cast gives null and nothing is done.
    SetTabRoot(Find("Tag"), [](int tab, WindowBase* page) {
        if (auto* ordinary = dynamic_cast<TeamWnd_Ordinary*>(page)) ordinary->InitData(tab + 1);
    });
    mTeams.Use(Find("TeamView"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void TeamWnd::InitSubWindow() {
    engine::Node* place = Find("Info");
    WindowBase* ordinary = CreateChildWindow<TeamWnd_Ordinary>(place);
    AddRelation(0, ordinary);
    AddRelation(1, ordinary);  // the nightmares' tab shows the same page
    AddRelation(2, CreateChildWindow<TeamWnd_Boss>(place));
    AddRelation(3, CreateChildWindow<TeamWnd_Abyss>(place));
    AddRelation(4, CreateChildWindow<TeamWnd_Infinite>(place));
}

void TeamWnd::AfterShow() {
    Listen<TeamWndEvent::AllTeamInfoEvent>(&TeamWnd::OnUpdateTeam);
    // Draws the teams that TeamController already holds, without waiting for the next event.
    OnUpdateTeam();
    TabWindowBase::AfterShow();
}

void TeamWnd::BeforeClose() { mTeams.Clear(); }

void TeamWnd::OnUpdateTeam() {
    const auto& teams = Teams().GetTeamInfo();
    mTeams.Fill(teams, &Msg::TeamJudgeListInfo::TeamId, [this](engine::Node* row, const auto& team) {
        SetText("MissionName", TitleOf(team), row);
        SetText("PlayerName", engine::Format("{0} Lv.{1}", engine::PlainWords(team.Name), team.Plv), row);
        // Lights as many marks as the team has members: with Num 2, seats 0 and 1.
        for (int seat = 0; seat < TeamController::kSeats; ++seat)
            SetActive("Active", seat < team.Num, Find("PlayerNumView", row)->Child(seat));
        // Captures a copy of the team, because the list may have been replaced by the time of the
        // click.
        RegisterEventClick(Find("Button_Join", row), [team] { Teams().Join(team.TeamId, team.CheckPoint); });
    });
    SetActive("NoTeam", teams.empty());
}

}  // namespace VurHotfixRunTime
