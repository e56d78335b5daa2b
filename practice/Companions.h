#pragma once
#include "practice/Player.h"

namespace practice {

// A new follower or pet of this kind; a second one of it becomes keepsakes.
void AddFollower(Player& player, int unit);
void AddPet(Player& player, int kind);

}  // namespace practice
