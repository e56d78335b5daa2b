#include "features/modes/worldboss/WorldBossFinishWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WorldBossFinishWnd, WindowBase>();

}  // namespace VurHotfixRunTime
