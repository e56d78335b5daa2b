#include "ui/boxes/WaitingWnd.h"

#include "framework/Game.h"
#include "framework/registry/Registry.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<WaitingWnd, WindowBase>();

}  // namespace VurHotfixRunTime
