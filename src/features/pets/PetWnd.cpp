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

void PetWnd::InitData(int way) {
    constexpr int kCall = 1;
    mIsToCall = way == kCall;
}

// Opens the page of the player's pets, unless InitData has asked for the page that summons new ones.
int PetWnd::TabFor(int) {
    constexpr int kCalls = 0, kMyPets = 1;
    return std::exchange(mIsToCall, false) ? kCalls : kMyPets;
}

void PetWnd::AfterShow() {
    TabWindowBase::AfterShow();
    Game::Get<GuideController>().CheckAndStartActionGuide(EActionGuideType::Pet);
}

}  // namespace VurHotfixRunTime
