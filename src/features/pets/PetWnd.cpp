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

void PetWnd::AfterShow() {
    constexpr int kMyPets = 1;
    Reset();
    TabIndex(kMyPets);
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Pet);
}

}  // namespace VurHotfixRunTime
