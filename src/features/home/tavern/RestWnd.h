#pragma once
#include "features/home/tavern/TavernPage.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

namespace TavernWndEvent {
struct TavernRelaxEvent;
}

// The tavern's rooms: a rest takes pressure from the player and from those who go along with him.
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
