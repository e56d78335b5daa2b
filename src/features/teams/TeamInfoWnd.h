#pragma once
#include "features/hub/HubPanel.h"
#include "ui/framework/WindowBase.h"

namespace VurHotfixRunTime {

// Shows the team's room as a small panel, so that the player can walk about in the town.
class TeamInfoWnd final : public WindowBase {
protected:
    void AfterInit() override;
    void AfterShow() override;
    void ReSortOrder() override { LieOnHub(*this); }

private:
    void Refresh();
};

}  // namespace VurHotfixRunTime
