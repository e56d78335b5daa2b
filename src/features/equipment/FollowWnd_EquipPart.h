#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' page of equipment: what lies in the main bag for the shown one, to put on piece by piece or all that
// is better at once.
class FollowWnd_EquipPart final : public WindowBase {
protected:
    const char* BundleName() const override { return "FollowWnd_Equip"; }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static const RetinueInfo* Follower();  // the shown one, if the player has him
    void SetEquipData();
    void ShowTips(ItemBox& box);
    void OnRetinue();
    void OnUpdateEquip(const RetinueEvent::RetinueUpdateEvent& event);
    void OnWearBtn();
    void OnWear();

    ItemList mEquipView;
    std::vector<int> WearSlots;  // places in the main bag, still to put on
    bool isEquipQualitySort = true;
    bool IsInWear = false, mIsAllRefused = false;
};

}  // namespace VurHotfixRunTime
