#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemList.h"
#include "ui/items/Picks.h"
#include "ui/shared/WaitButton.h"

namespace VurHotfixRunTime {

// The fragments of followers and pets that the player holds, to look at and to exchange.
class PackDebrisWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshBag();
    void ShowTips(ItemBox& box);
    void Sell(bool on);
    void Exchange();

    ItemList mBag;
    Picks mPicks;
    WaitButton mWait;
    bool m_isSell = false;
};

}  // namespace VurHotfixRunTime
