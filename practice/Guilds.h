#pragma once
#include "practice/Group.h"

namespace practice {

// The guild to which the player belongs, if any.
std::optional<Group> GuildOf(Player& player);
bool AreInOneGuild(Player& player, Player& other);
// Those that have always been there, with neighbours in them.
void FoundGuilds(Server& server);

}  // namespace practice
