#include "features/followers/lineup/LineUp.h"
#include "features/modes/challenge/DailyChallengeController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Lets the player choose who fights in the daily challenges.
class DailyChallengeFollowWnd final : public LineUpWnd {
public:
    DailyChallengeFollowWnd()
        : LineUpWnd(
              {.team = [] { return Game::Get<DailyChallengeController>().GetDisplayList(); },
               .affirm =
                   [](const auto& team) { Game::Get<DailyChallengeController>().ReqDailyChallengeDisplaySet(team); }}) {
    }
    const char* BundleName() const override { return "DailyChallengeWnd_Follow"; }
};

static const auto sType = Describe<DailyChallengeFollowWnd, WindowBase>();

}  // namespace VurHotfixRunTime
