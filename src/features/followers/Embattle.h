#pragma once
#include "ui/shared/ItemBox.h"

namespace VurHotfixRunTime {

// One place of the battle's line-up, as the windows before a fight show it: a portrait (the template UnitCell) with the
// bar "PlayerPressures".
class Embattle : public UnitItem {
public:
    using UnitItem::UnitItem;
    // Who stands there, as RetinueController::Formation names him; an empty place is hidden.
    void RefreshByData(int64_t id);
    int FightVal = 0;
};

// Lets the player choose who fights beside him.
void EditFormation();

}  // namespace VurHotfixRunTime
