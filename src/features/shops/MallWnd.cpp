#include "features/shops/MallWnd.h"

#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<MallWnd, WindowBase>();
static const HubButton sButton{{.name = "Button_GoldShop", .press = [] { OpenWindow("MallWnd"); }}};

void MallWnd::AfterInit() {
    FixedShop::AfterInit();
    RegisterEventClick("Close", [this] { Close(); });
}

}  // namespace VurHotfixRunTime
