#include "features/arena/competition/PVPUIController.h"
#include "features/followers/lineup/LineUp.h"
#include "protocol/PVPUI.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Lets the player choose who fights beside him in the competition.
class CompetitionWnd_Formation final : public LineUpWnd {
public:
    CompetitionWnd_Formation()
        : LineUpWnd({.team = [] { return Game::Get<PVPUIController>().Info().Displays; },
                     .affirm = [](const auto& team) { Game::Get<PVPUIController>().ReqPvpDisplaySet(team); }}) {}
};

static const auto sType = Describe<CompetitionWnd_Formation, WindowBase>();

}  // namespace VurHotfixRunTime
