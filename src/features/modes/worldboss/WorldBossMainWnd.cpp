#include "battle/hud/SampleFight.h"
#include "battle/hud/SidesWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Both sides over the fight, for scripts: in the mode itself the boss wears its own bar.
class WorldBossMainWnd final : public SidesWnd {
public:
    const char* BundleName() const override { return "pvpRealMainWnd"; }
};
static const auto sType = Describe<WorldBossMainWnd, WindowBase>();
static const SampleWindow<WorldBossMainWnd> sSample{[] {
    BeginSampleFight({{3301, "撞钟人"}});
    Game::WindowsMgr().ShowWindow<WorldBossMainWnd>();
}};

}  // namespace VurHotfixRunTime
