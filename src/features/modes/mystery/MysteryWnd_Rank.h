#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace Msg {
struct MijingRankData;
}

namespace VurHotfixRunTime {

// Shows the players who have climbed highest in a mystery realm, and the player's own record.
class MysteryWnd_Rank final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnRanking();
    void RefillMijingRank();
    void ShowEntry(engine::Node* row, const Msg::MijingRankData& entry);
    static Msg::MijingRankData Own();

    Rows mPlayers;
};

}  // namespace VurHotfixRunTime
