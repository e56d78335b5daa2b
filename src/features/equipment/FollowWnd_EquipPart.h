#pragma once
#include "features/inventory/DressBest.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// The followers' page of equipment: lists the main bag's pieces for the shown follower, to put on piece by piece or all
// that is better at once.
class FollowWnd_EquipPart final : public WindowBase {
protected:
    const char* BundleName() const override { return "FollowWnd_Equip"; }
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;
    void Update(float deltaTime) override { mDressing.Update(deltaTime); }

private:
    static const RetinueInfo* Follower();  // the shown follower; null if the player does not have him
    void SetEquipData();
    void ShowTips(ItemBox& box);
    void OnRetinue();
    void OnUpdateEquip(const RetinueEvent::RetinueUpdateEvent& event);
    void OnWearBtn();

    ItemList mEquipView;
    Dressing mDressing;
    bool isEquipQualitySort = true;
};

}  // namespace VurHotfixRunTime
