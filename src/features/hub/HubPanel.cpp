#include "features/hub/HubPanel.h"

#include "engine/Node.h"
#include "engine/ui/Canvas.h"
#include "features/hub/MainWnd.h"
#include "framework/Game.h"
#include "ui/framework/WindowsManager.h"

namespace VurHotfixRunTime {

void LieOnHub(const WindowBase& panel) {
    const auto* hub = Game::WindowsMgr().FindWindow<MainWnd>();
    if (hub && panel.gameObject()) panel.gameObject()->Get<engine::Canvas>()->sortingOrder = hub->Order() + 1;
}

}  // namespace VurHotfixRunTime
