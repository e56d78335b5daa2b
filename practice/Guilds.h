#pragma once
#include "practice/Group.h"

namespace Msg {
struct L2C_GuildInfo;
struct UnitAttr;
}  // namespace Msg

namespace practice {

// Returns the guild to which the player belongs, if any.
std::optional<Group> GuildOf(Player& player);
bool AreInOneGuild(Player& player, Player& other);
// Returns what all members share: the guild's record and the list of members.
Msg::L2C_GuildInfo& InfoOf(const Group& guild);
std::vector<Player*> MembersOf(const Group& guild);

// Contribute adds to a member's own contribution, AddGuildExperience to the guild's experience, which raises its level.
void Contribute(Player& player, int contribution);
void AddGuildExperience(const Group& guild, int amount);

// Returns what only this player sees: today's donations (GuildCbInfo) and when welfare is next due (GetNextCBTime).
Msg::L2C_GuildInfo& GiftsOf(Player& player);
// Adds the attributes that the player has learned in guilds.
void AddGuildSkills(Msg::UnitAttr& sum, const Msg::UnitAttr& own, Player& player);

// If there are no guilds yet, founds some whose members are neighbours: characters that nobody plays.
void FoundGuilds(Server& server);

}  // namespace practice
