#include "battle/hud/tips/FightActionTipsWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightActionTipsWnd, WindowBase>();

}  // namespace VurHotfixRunTime
