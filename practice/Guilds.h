#pragma once
#include "practice/Group.h"

namespace Msg {
struct L2C_GuildInfo;
struct UnitAttr;
}  // namespace Msg

namespace practice {

// The guild to which the player belongs, if any.
std::optional<Group> GuildOf(Player& player);
bool AreInOneGuild(Player& player, Player& other);
// What all members share: the guild's record and the list of them.
Msg::L2C_GuildInfo& InfoOf(const Group& guild);
std::vector<Player*> MembersOf(const Group& guild);

// What a member has earned for himself, and what it brings the guild.
void Contribute(Player& player, int contribution);
void AddGuildExperience(const Group& guild, int amount);

// The player's own side of it: his donations of today (GuildCbInfo) and when the next welfare is due (GetNextCBTime).
Msg::L2C_GuildInfo& GiftsOf(Player& player);
// What he has learned in guilds.
void AddGuildSkills(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player);

// Those that have always been there, with neighbours in them.
void FoundGuilds(Server& server);

}  // namespace practice
