#pragma once
#include "practice/Player.h"

namespace practice {

bool IsOnFarm(const Player& player);  // his own or a friend's
int ReclaimedPlots(Player& player);   // how many plots the player has added

}  // namespace practice
