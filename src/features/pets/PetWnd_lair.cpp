/*
 * Hands its whole node to PetFeeding, which is shown and stopped together with the window.
 */
#include "features/pets/PetWnd_lair.h"

#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PetWnd_lair, WindowBase>();

void PetWnd_lair::AfterInit() {
    mFeeding.Use(gameObject());
    RegisterEventClick("Button_Close", [this] { Close(); });
}

}  // namespace VurHotfixRunTime
