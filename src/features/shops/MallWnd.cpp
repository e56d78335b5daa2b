#include "features/shops/MallWnd.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MallWnd, WindowBase>();

void MallWnd::AfterInit() {
    FixedShop::AfterInit();
    RegisterEventClick("Close", [this] { Close(); });
}

}  // namespace VurHotfixRunTime
