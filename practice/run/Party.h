#pragma once
#include "practice/fight/Fight.h"

namespace Msg {
struct L2C_TeamJudgeInfo;
}

namespace practice {

class Player;
class Server;

// Returns the units of the character and of the followers who go with it.
Fight::Side Team(Player& player);
// Returns the units of a line-up: `places` holds followers' RIds, the character's id or 1, and 0 for an empty place.
Fight::Side Team(Player& player, const std::vector<int64_t>& places);
// Checks a line-up that a player has chosen: refused unless all units are his own, each in one place.
std::vector<int64_t> LineUp(Player& player, std::vector<int64_t> places);
// Returns the units of everybody in a room.
Fight::Side Team(Server& server, const Msg::L2C_TeamJudgeInfo& room);
// Renews the units' attributes and levels from their owners' data; wounds, pressure and hunger stay. Returns whether a
// unit has another level.
bool RenewUnits(Server& server, Fight::Side& team);

}  // namespace practice
