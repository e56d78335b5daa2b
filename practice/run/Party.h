#pragma once
#include "practice/fight/Fight.h"

namespace Msg {
struct L2C_TeamJudgeInfo;
}

namespace practice {

class Player;
class Server;

// The character and the followers who go with it.
Fight::Side Team(Player& player);
// Those of a mode's own line-up: followers' RIds, the character's id or 1, 0 for an empty place.
Fight::Side Team(Player& player, const std::vector<int64_t>& places);
// What he wants for such a line-up: refused unless all are his own, each in one place.
std::vector<int64_t> LineUp(Player& player, std::vector<int64_t> places);
// Everybody who sits in a room.
Fight::Side Team(Server& server, const Msg::L2C_TeamJudgeInfo& room);
// On the way they are what their owners have made of them since; what they have suffered stays. Returns whether one of
// them has another level.
bool Renew(Server& server, Fight::Side& team);

}  // namespace practice
