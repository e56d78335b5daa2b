#include "features/guide/GuideMaskWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<GuideMaskWnd, WindowBase>();

}  // namespace VurHotfixRunTime
