#pragma once
#include "practice/fight/Fight.h"

namespace Msg {
struct FightAction;
}

namespace practice {

class Player;

// A fight that nobody watched, kept as the commands that show it later.
struct Recording {
    std::vector<std::shared_ptr<Msg::FightAction>> commands;
    bool isWon = false;  // true: the attackers have won
};
// Records a fight in which all units choose by themselves.
Recording RecordFight(Player& attacker, const Fight::Side& attackers, const Fight::Side& defenders);

}  // namespace practice
