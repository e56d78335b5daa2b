#include "battle/hud/FightMainBaseWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainBaseWnd, WindowBase>();

}  // namespace VurHotfixRunTime
