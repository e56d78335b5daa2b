#pragma once
#include "practice/run/Run.h"

// What a party needs besides its health: food, and some peace.
namespace practice {

// Counts the cells that the party walked; every 36 make it hungrier.
void Walk(Run& run, int cells);
// Lays on the units the breakdowns that they have not rested off.
void BringAlong(Server& server, const Fight::Side& team);
// Brings the player's units home as hungry and as troubled as the way has left them.
void BringHome(Player& player, const Run& run);

}  // namespace practice
