#pragma once
#include "practice/Player.h"

namespace practice {

bool AreFriends(Player& player, Player& other);
// A client shows private lines only of people whom it knows.
void AddContact(Player& player, Player& other);

}  // namespace practice
