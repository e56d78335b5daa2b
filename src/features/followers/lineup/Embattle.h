#pragma once
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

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

// 1 stands for the player's character in a line-up, and so does its own number.
bool IsPlayer(int64_t member);

// Lets the player choose who fights beside him.
void EditFormation();
// Before a fight: when a place is free and a follower is left, the player may go and fill it; else it goes on.
void AskAboutGap(const std::vector<int64_t>& lineUp, std::function<void()> edit, std::function<void()> goOn);

}  // namespace VurHotfixRunTime
