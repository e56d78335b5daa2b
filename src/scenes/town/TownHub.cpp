#include "scenes/town/TownHub.h"

#include "features/teams/TeamController.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

bool Stands(const WindowBase* window) { return window && (window->IsVisible() || window->IsLoading()); }

// Opens the small window of the team's room for a player in a team, unless that or the large one is open.
void KeepTeam() {
    auto& windows = Game::WindowsMgr();
    if (!Game::Get<TeamController>().TeamState() && !Stands(windows.FindWindowByName("TeamMessageWnd")) &&
        !Stands(windows.FindWindowByName("TeamInfoWnd")))
        OpenWindow("TeamInfoWnd");
}

}  // namespace

void TownHub::Update() {
    auto& windows = Game::WindowsMgr();
    const std::array<const WindowBase*, 2> covers{windows.FindWindowByName("BuildingWnd"),
                                                  windows.FindWindowByName("DungeonWnd_Map")};
    const auto any = [&covers](bool (WindowBase::*is)() const) {
        return std::ranges::any_of(covers, [is](const WindowBase* cover) { return cover && (cover->*is)(); });
    };
    auto* hub = windows.FindWindowByName("MainWnd");
    const bool isShown = hub && hub->IsVisible();
    if (any(&WindowBase::IsVisible)) {
        if (isShown) windows.Close(hub);
    } else if (isShown) {
        KeepTeam();
    } else if (!any(&WindowBase::IsLoading) && !Stands(hub) && !Stands(windows.FindWindowByName("TalkWnd"))) {
        // Opens the hub only if no other window covers the town or is loading: the hub would flash up, or cover the
        // talk.
        OpenWindow("MainWnd");
    }
}

}  // namespace VurHotfixRunTime
