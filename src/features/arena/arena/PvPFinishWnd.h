#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"

namespace Msg {
struct L2C_ArenaSettle;
}

namespace VurHotfixRunTime {

// Shows how a fight in the arena has ended: the player's rank, and the prestige that he won.
class PvPFinishWnd final : public WindowBase {
public:
    using Settlement = std::shared_ptr<const Msg::L2C_ArenaSettle>;
    const char* BundleName() const override { return "PvPAutoFinishWnd"; }
    void InitData(Settlement settlement) { mSettleData = std::move(settlement); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    Settlement mSettleData;
    SendOnce mLeaving;  // ignores a second press, which would load the town twice
};

}  // namespace VurHotfixRunTime
