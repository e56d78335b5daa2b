#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/CostLine.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/shared/WaitButton.h"

struct BossBase;

namespace Msg {
struct EliteBossInfo;
}

namespace VurHotfixRunTime {

// Shows the elite bosses, one card for each slot. The player can call another boss, or fight one of them.
class BossWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void ShowSlot(engine::Node* card, const Msg::EliteBossInfo& slot);
    void ShowBoss(engine::Node* card, const ::BossBase& boss);
    void ShowBell();
    void Challenge(int slot);
    void Call();

    Rows mBossItems;
    std::vector<ItemBoxes> mRewards;  // the rewards on the cards
    CostLine mBell;
    SendOnce mChallenge;
    WaitButton mCall;
};

}  // namespace VurHotfixRunTime
