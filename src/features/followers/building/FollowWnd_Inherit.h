#pragma once
#include "rules/Inheritance.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

class RetinueInfo;
namespace RetinueEvent {
struct RetinueUpdateEvent;
}

// Passes another follower's growth on to the shown follower; the giver starts again at level 1.
class FollowWnd_Inherit final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static const RetinueInfo* Receiver();
    const RetinueInfo* Giver() const;  // the chosen follower, or null
    void RefreshAll();
    void RefreshRetinueInfo();
    void RefreshByMaterialFollow();
    void OnFollowSelect(int64_t rid);
    void ChangeCostTag(Inheritance::Payment payment);
    void RefreshShare();  // shows the share of growth that is passed on; the player's bought cards raise it
    void RefreshResult();
    void OnInheritBtn();
    void AskAndSend();
    void OnUpdate(const RetinueEvent::RetinueUpdateEvent& event);

    Rows m_MaterialFollow;
    UnitItems mHeads;
    std::optional<UnitItem> m_MainFollowItem, m_SubFollowItem;
    ItemBoxes m_ItemBoxs;
    CostLine mCost;
    WaitButton mWait;
    const WindowModel* m_Unit = nullptr;
    Inheritance::Payment m_CostType = Inheritance::Gold;
    int m_Proportion = 0;  // percentage that is passed on
    int64_t mGiver = 0;    // RId of the giver; 0: none
};

}  // namespace VurHotfixRunTime
