#pragma once
#include "features/home/tavern/TavernPage.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace TavernWndEvent {
struct TavernRelaxEvent;
}

// Lets the player rent a room of the tavern: a rest takes pressure from him and from the followers of his formation.
class RestWnd final : public TavernPage {
public:
    const char* BundleName() const override { return "RestaurantWnd_Relax"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshRooms();
    void RefreshFollow();
    void OnBuyBtn();
    void OnRelax(const TavernWndEvent::TavernRelaxEvent& event);
    void OnRested(int room);

    Rows mRooms, mFollow;
    WaitButton mWait;
    WndPlayEffectComponent* mEffects = nullptr;
};

}  // namespace VurHotfixRunTime
