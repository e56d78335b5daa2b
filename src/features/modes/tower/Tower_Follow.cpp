#include "features/modes/tower/Tower_Follow.h"

#include "features/modes/tower/TowerController.h"
#include "features/modes/tower/TowerTeam.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

Tower_Follow::Tower_Follow()
    : LineUpWnd({.team = [] { return Game::Get<TowerController>().DisplayList(); },
                 .affirm = [](const auto& team) { Game::Get<TowerController>().ReqDailyTowerDisplaySet(team); },
                 .mayPlayerLeave = true,
                 .state = &TowerState}) {}

static const auto sType = Describe<Tower_Follow, WindowBase>();

}  // namespace VurHotfixRunTime
