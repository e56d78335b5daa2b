#pragma once
#include "practice/Player.h"

namespace practice {

// What somebody has done goes round on his game server: a row of SystemMessageBase about him and this one, "5" with
// "20" for the twentieth floor of the tower.
void Announce(Player& player, int row, const std::string& what);
// What begins at an hour, everywhere.
void AnnounceToAll(Server& server, int row, const std::vector<std::string>& words = {});

}  // namespace practice
