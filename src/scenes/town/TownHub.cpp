#include "scenes/town/TownHub.h"

#include "features/dungeons/DungeonWnd_Map.h"
#include "features/home/BuildingWnd.h"
#include "features/hub/MainWnd.h"
#include "features/stories/TalkWnd.h"
#include "features/teams/TeamController.h"
#include "features/teams/TeamInfoWnd.h"
#include "features/teams/TeamMessageWnd.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

namespace {

bool Stands(const WindowBase* window) { return window && (window->IsVisible() || window->IsLoading()); }

// Whoever belongs to a team sees it: its room, or the room made small.
void KeepTeam() {
    auto& windows = Game::WindowsMgr();
    if (!Game::Get<TeamController>().TeamState() && !Stands(windows.FindWindow<TeamMessageWnd>()) &&
        !Stands(windows.FindWindow<TeamInfoWnd>()))
        windows.ShowWindow<TeamInfoWnd>();
}

}  // namespace

void TownHub::Update() {
    auto& windows = Game::WindowsMgr();
    const std::array<const WindowBase*, 2> covers{windows.FindWindow<BuildingWnd>(),
                                                  windows.FindWindow<DungeonWnd_Map>()};
    const auto any = [&covers](bool (WindowBase::*is)() const) {
        return std::ranges::any_of(covers, [is](const WindowBase* cover) { return cover && (cover->*is)(); });
    };
    auto* hub = windows.FindWindow<MainWnd>();
    const bool isShown = hub && hub->IsVisible();
    if (any(&WindowBase::IsVisible)) {
        if (isShown) windows.Close(hub);
    } else if (isShown) {
        hub->KeepPanels();
        KeepTeam();
    } else if (!any(&WindowBase::IsLoading) && !Stands(hub) && !Stands(windows.FindWindow<TalkWnd>())) {
        // Else it would only flash up, or lie over the talk.
        windows.ShowWindow<MainWnd>();
    }
}

}  // namespace VurHotfixRunTime
