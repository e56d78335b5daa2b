#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace Msg {
struct L2C_PvpSettle;
}

namespace VurHotfixRunTime {

// Shows how a duel has ended: the player's segment and the items that he won. A player who gives up sees at once that
// he has lost; the segment follows with the server's settlement.
class PvPRealFinishWnd final : public WindowBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_PvpSettle>;
    void InitData(Settlement settlement) { mSettleData = std::move(settlement); }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mItems.Clear(); }

private:
    Settlement mSettleData;
    ItemBoxes mItems;
};

}  // namespace VurHotfixRunTime
