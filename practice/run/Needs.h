#pragma once
#include "practice/run/Run.h"

// What a party needs besides its health: food, and some peace.
namespace practice {

// It has gone so many cells further, and feels it now and then.
void Walk(Run& run, int cells);
// Who has broken down and not rested since sets out like that.
void BringAlong(Server& server, const Fight::Side& team);
// The character comes back as hungry and as troubled as the way has left it.
void BringHome(Player& player, const Run& run);

}  // namespace practice
