#pragma once
#include "practice/Player.h"

namespace practice {

bool IsOnFarm(const Player& player);  // his own or a friend's

}  // namespace practice
