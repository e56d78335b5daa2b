#pragma once
#include "practice/run/Run.h"

// What a party needs besides its health: food, and some peace.
namespace practice {

// Counts the cells that the party walked; every 36 make it hungrier.
void CountWalked(Run& run, int cells);
// Lays on the units, at the start of a run, the breakdowns from which they have not recovered.
void AddBreakdowns(Server& server, const Fight::Side& team);
// Notes the hunger, pressure and breakdown that the player's units have at the end of the run.
void SaveNeeds(Player& player, const Run& run);

}  // namespace practice
