#include "features/followers/RetinueController.h"
#include "features/followers/lineup/Embattle.h"
#include "features/followers/lineup/LineUp.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Edits any line-up: shows the one that the opener's `team` returns, and hands the player's changed one to `affirm`.
class FormationWnd_Follow final : public LineUpWnd {
public:
    FormationWnd_Follow() : LineUpWnd({.asksBeforeClose = true}) {}
    void InitData(const std::string& mode, std::function<std::vector<int64_t>()> team,
                  std::function<void(std::vector<int64_t>)> affirm) {
        mMode.name = mode;
        mMode.team = std::move(team);
        mMode.affirm = std::move(affirm);
    }
};

static const auto sType = Describe<FormationWnd_Follow, WindowBase>();
static const SampleWindow<FormationWnd_Follow> sSample{[] { EditFormation(); }};

}  // namespace VurHotfixRunTime
