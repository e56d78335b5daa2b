#pragma once
#include "engine/Node.h"
#include "ui/pictures/IconOwner.h"

namespace VurHotfixRunTime {

// Shows a class that the player can choose, for a new role or for his character's next life.
struct ClassSlot {
    engine::Node* mItemGo = nullptr;
    int UnitId = 0;
    std::string JobName;

    // Shows the unit's head.
    void RefreshData(int unitId, const std::string& jobName, IconOwner& icons);
    void SetSelected(bool selected) const;
};

}  // namespace VurHotfixRunTime
