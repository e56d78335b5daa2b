#include "features/pets/PetWnd.h"

#include "features/guide/GuideController.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<PetWnd, WindowBase>();

void PetWnd::AfterInit() {
    SetTabRoot(Find("Tag"));
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void PetWnd::InitSubWindow() { AddPages(Find("Info")); }

// Whatever a jump wants, the player's pets come first.
int PetWnd::TabFor(int) {
    constexpr int kMyPets = 1;
    return kMyPets;
}

void PetWnd::AfterShow() {
    TabWindowBase::AfterShow();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Pet);
}

}  // namespace VurHotfixRunTime
