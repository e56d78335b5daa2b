#pragma once
#include "ui/items/CostLine.h"
#include "ui/lists/Rows.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class RetinueInfo;
class WndPlayEffectComponent;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' book: describes a follower whom the player lacks, and tells whether he can be hired. For a follower
// whom the player has, FollowWnd_Info shows instead.
class FollowBuilding_Illustration final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void InitSubWindow() override;
    void AfterShow() override;
    void BeforeClose() override;
    void OnUnitAnimationLoaded(WindowModel& model) override;

private:
    void RefreshCurrent(bool again);
    void RefreshData(const RetinueInfo& follower);
    void RefreshSkills(const std::vector<int>& skills);
    void RefreshDebris();
    void DropUnit();
    void UnlockRetinue();
    void OnClickRetinue() { RefreshCurrent(false); }
    void OnUpdateInfo(const RetinueEvent::RetinueUpdateEvent& event);

    Rows mSkills;
    WaitButton mWait;
    const WindowModel* mUnit = nullptr;
    WndPlayEffectComponent* mWndPlayEffect = nullptr;
};

}  // namespace VurHotfixRunTime
