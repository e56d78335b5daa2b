#pragma once
#include "ui/items/ItemBox.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

// One place of the battle's line-up, as the windows before a fight show it: a portrait (the template UnitCell) with the
// bar "PlayerPressures".
class Embattle : public UnitItem {
public:
    using UnitItem::UnitItem;
    // Shows this member, named as in RetinueController::Formation; an empty place is hidden.
    void RefreshByData(int64_t id);
    int FightVal = 0;
};

// Returns whether a member of a line-up is the player's character: 1 or the character's own id.
bool IsPlayer(int64_t member);

// Opens the window where the player changes a mode's line-up: `team` returns the present one, `affirm` sends the one
// that he confirms. Each mode has a name of its own.
void EditLineUp(const std::string& mode, std::function<std::vector<int64_t>()> team,
                std::function<void(std::vector<int64_t>)> affirm);
// Opens that window for the followers who fight beside him.
void EditFormation();
// Called before a fight: if a place is free and a follower is left, asks whether to fill it (edit); else calls goOn.
void AskAboutGap(const std::vector<int64_t>& lineUp, std::function<void()> edit, std::function<void()> goOn);

}  // namespace VurHotfixRunTime
