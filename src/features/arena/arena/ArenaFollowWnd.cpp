#include "features/arena/arena/ArenaUIController.h"
#include "features/followers/lineup/LineUp.h"
#include "protocol/ArenaUI.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {
ArenaUIController& Arena() { return Game::Get<ArenaUIController>(); }
}  // namespace

// Lets the player choose who fights for him in the arena, also while he is away.
class ArenaFollowWnd final : public LineUpWnd {
public:
    ArenaFollowWnd()
        : LineUpWnd({.team = [] { return Arena().Info().Displays; },
                     .affirm = [](const auto& team) { Arena().ReqArenaDisplaySet(team); }}) {}
    const char* BundleName() const override { return "FormationWnd_ArenaFollow"; }
};
static const auto sType = Describe<ArenaFollowWnd, WindowBase>();

}  // namespace VurHotfixRunTime
