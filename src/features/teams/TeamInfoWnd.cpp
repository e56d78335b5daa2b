/*
 * Keeps a small panel in step with the player's team while he is in one. Showing it places it for
 * the current scene, subscribes to room updates and draws once; each update then runs the same
 * Refresh. The buttons change nothing here themselves but pass the click to TeamController or open
 * the full room window.
 */
#include "features/teams/TeamInfoWnd.h"

#include "engine/RectTransform.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamMessageWnd.h"
#include "features/teams/TeamWndEvent.h"
#include "protocol/NewTeam.h"
#include "scenes/procedures/SceneController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TeamInfoWnd, WindowBase>();

void TeamInfoWnd::AfterInit() {
    RegisterEventClick("Button_Fight", [] { Game::Get<TeamController>().TeamJudge(); });
    RegisterEventClick("Button_Out", [] { Game::Get<TeamController>().LeaveTeam(); });
    RegisterEventClick("Close", [] { Game::WindowsMgr().ShowWindow<TeamMessageWnd>(); });  // which closes this panel
}

void TeamInfoWnd::AfterShow() {
    constexpr float kInTown = -234, kOnFarm = -102;  // the panel's y; on a farm it stands above the first field
    const bool isOnFarm = Game::Get<SceneController>().SceneID == EProcedureType::Farm;
    Find("QuickTeam")->Rect()->SetAnchoredPosition({8, isOnFarm ? kOnFarm : kInTown});
    ReSortOrder();
    Listen<TeamWndEvent::TeamInfoUpdateEvent>(&TeamInfoWnd::Refresh);
    // The subscription only reports later changes, so the present state has to be drawn here.
    Refresh();
}

void TeamInfoWnd::Refresh() {
    const auto& teams = Game::Get<TeamController>();
    // Also covers a team that ended while the panel was open: the next update closes it.
    if (teams.TeamState()) return Close();
    const size_t members = teams.TeamInfo()->TeamMember.size();
    engine::Node* places = Find("Content");
    // Places light up by head count, not by seat: with two members the first two are active,
    // whichever seats they hold.
    for (size_t place = 0; place < places->ChildCount(); ++place)
        SetActive("Active", place < members, places->Child(place));
    SetActive("Button_Fight", teams.IsLeader());
}

}  // namespace VurHotfixRunTime
