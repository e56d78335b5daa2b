#pragma once
#include "practice/Player.h"

namespace practice {

bool AreFriends(Player& player, Player& other);
// Adds a contact: clients show private lines only of people whom they know.
void AddContact(Player& player, Player& other);

}  // namespace practice
