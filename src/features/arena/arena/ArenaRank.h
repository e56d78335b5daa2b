#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows who stands highest in the arena, and what the player's own rank earns him every day.
class ArenaRank final : public WindowBase {
public:
    const char* BundleName() const override { return "ArenaWnd_Rank"; }

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override { mRewards.Clear(); }

private:
    void RefreshOwn();
    void RefreshAvatarInfo();
    void RefreshCurrentReward();
    void OnRanking();
    void RefreshRankPlayer();

    Rows mPlayers;
    ItemBoxes mRewards;
};

}  // namespace VurHotfixRunTime
