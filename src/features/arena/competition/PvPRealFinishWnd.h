#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"

namespace Msg {
struct L2C_PvpSettle;
}

namespace VurHotfixRunTime {

// Shows how a duel has ended: what it did to the player's segment, and what it brought. A player who gives up sees at
// once that he has lost, the rest when the server's settlement comes.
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
