#pragma once
#include "features/equipment/WornEquip.h"
#include "ui/pictures/WindowExtendCreateUnit.h"

namespace VurHotfixRunTime {

class RetinueInfo;
class WndPlayEffectComponent;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The shown follower's figure, his weapon and what he wears. A touch on the weapon leads to its page.
class FollowWnd_Role final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static const RetinueInfo* Follower();  // the shown follower; null if the player lacks him
    void RefreshUnit();
    void RefreshInfo();
    void EquipInfo();
    void ShowWeapon(const RetinueInfo& follower);
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);
    void OnClothing();

    WornEquip mEquips;
    const WindowModel* mUnit = nullptr;
    WndPlayEffectComponent* WndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
