#pragma once
#include "practice/fight/Fight.h"

namespace practice {

class Player;

// The character and the followers who go with it.
Fight::Side Team(Player& player);

}  // namespace practice
