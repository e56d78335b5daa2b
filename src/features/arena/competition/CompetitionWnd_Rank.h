#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

namespace VurHotfixRunTime {

// Shows who stands highest in the competition, and the player's own place.
class CompetitionWnd_Rank final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnRanking();
    void Refresh();

    Rows mPlayers;
};

}  // namespace VurHotfixRunTime
