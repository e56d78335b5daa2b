#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/followers/lineup/LineUp.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Edits any line-up: shows the list that the opener passes, and hands the player's changed list to affirmAction.
class FormationWnd_Follow final : public LineUpWnd {
public:
    FormationWnd_Follow() : LineUpWnd({.asksBeforeClose = true}) {}
    void InitData(std::vector<int64_t> displayList, std::function<void(std::vector<int64_t>)> affirmAction) {
        mMode.team = [list = std::move(displayList)] { return list; };
        mMode.affirm = std::move(affirmAction);
    }
};

static const auto sType = Describe<FormationWnd_Follow, WindowBase>();
static const SampleWindow<FormationWnd_Follow> sSample{[] { EditFormation(); }};

}  // namespace VurHotfixRunTime
