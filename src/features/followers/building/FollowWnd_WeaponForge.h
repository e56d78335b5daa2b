#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct RetinueWeapon;
}

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueWeaponLvUpEvent;
struct RetinueWeaponResetAttrEvent;
}  // namespace RetinueEvent

// The page of the shown follower's weapon: raises its level, and rolls its extra attributes anew.
class FollowWnd_WeaponForge final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    static const RetinueInfo* Follower();  // the shown follower; null if the player lacks him
    void RefreshWeapon();
    void ShowAttributes(const Msg::RetinueWeapon& weapon);
    void OnClick();
    void OnClick2();
    void OnWeaponLvUp(const RetinueEvent::RetinueWeaponLvUpEvent& event);
    void OnWeaponReset(const RetinueEvent::RetinueWeaponResetAttrEvent& event);

    Rows mBaseAttris, mExtraAttris;
    CostLine mCost, mResetCost;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
