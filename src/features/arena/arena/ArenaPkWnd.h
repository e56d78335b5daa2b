#pragma once
#include "framework/commands/SendOnce.h"
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"
#include "ui/shared/PlaysLeft.h"

namespace Msg {
struct RankedPlayer;
}

namespace VurHotfixRunTime {

// Shows the player's rank in the arena, who fights for him, and whom he may challenge.
class ArenaPkWnd final : public WindowBase {
public:
    const char* BundleName() const override { return "ArenaWnd_Pk"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void RefreshAll();
    void RefreshSelfInfo();
    void RefreshFollowTeam();
    void RefreshPrestige();
    void RefreshRankPlayer();
    void ShowOpponent(engine::Node* row, const Msg::RankedPlayer& opponent);
    void ShowReport();
    void ShowPause();

    void OnChangePlayer();
    void Challenge(int64_t opponent);

    Rows mOpponents;
    UnitItems mTeam, mOthers;
    PlaysLeft mPlays;
    SendOnce mStart;
    int64_t mNextChange = 0;  // when the player may ask for new opponents again, by the server's clock
};

}  // namespace VurHotfixRunTime
