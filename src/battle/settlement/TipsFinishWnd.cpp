/*
 * Leaves the sorting to LootGrid and adds only the exit button, which calls C2L_BagSettle before
 * it closes the window.
 */
#include "battle/settlement/TipsFinishWnd.h"

#include "battle/settlement/LootGrid.h"
#include "features/inventory/BagController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<TipsFinishWnd, WindowBase>();

void TipsFinishWnd::AfterInit() {
    AddComponent<LootGrid>();
    RegisterEventClick("Button_Exit", [this] {
        Game::Get<BagController>().C2L_BagSettle();
        Close();
    });
}

}  // namespace VurHotfixRunTime
