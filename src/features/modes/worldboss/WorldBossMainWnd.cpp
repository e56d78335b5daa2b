#include "battle/hud/SampleFight.h"
#include "battle/hud/SidesWnd.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

// Shows the health of both sides over a fight. Only scripts open this window: the fight against the world's boss shows
// its health in another one.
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
