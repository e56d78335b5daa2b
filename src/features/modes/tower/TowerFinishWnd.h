#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct L2C_DailyTowerSettle;
struct TowerSettleInfo;
}  // namespace Msg

namespace VurHotfixRunTime {

// Shows how a fight in the tower has ended: the state of the team, the layer it has reached, and the rewards.
class TowerFinishWnd final : public WindowBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_DailyTowerSettle>;
    const char* BundleName() const override { return "ExquisiteTowerFinish"; }
    void InitData(Settlement settlement) { mSettleData = std::move(settlement); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItems.Clear(); }

private:
    void ShowMember(engine::Node* row, const Msg::TowerSettleInfo& member);

    Settlement mSettleData;
    Rows mMembers;
    ItemBoxes mItems;
};

}  // namespace VurHotfixRunTime
