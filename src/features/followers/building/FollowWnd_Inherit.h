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

// Another follower gives his growth to the shown one and begins anew himself.
class FollowWnd_Inherit final : public WindowExtendCreateUnit {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    static const RetinueInfo* Receiver();
    const RetinueInfo* Giver() const;  // the chosen one, if any
    void RefreshAll();
    void RefreshRetinueInfo();
    void RefreshByMaterialFollow();
    void OnFollowSelect(int64_t rid);
    void ChangeCostTag(Inheritance::Payment payment);
    void RefreshShare();  // some cards raise it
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
    int m_Proportion = 0;  // percents that are passed on
    int64_t mGiver = 0;    // RId
};

}  // namespace VurHotfixRunTime
