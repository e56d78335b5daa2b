#pragma once
#include "practice/Player.h"

namespace practice {

// Tells everybody on the player's game server what he has done: a row of SystemMessageBase with his name and one more
// word. Row 5 with "20" tells that he has climbed the twentieth floor of the tower.
void Announce(Player& player, int row, const std::string& what);
// Tells everybody on all game servers a row of SystemMessageBase, with these words in it.
void AnnounceToAll(Server& server, int row, const std::vector<std::string>& words = {});

}  // namespace practice
