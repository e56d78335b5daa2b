#pragma once
#include "standard.h"

namespace Msg {
struct GuildMsg;
enum class GuildPosition : int32_t;
}  // namespace Msg

namespace engine {
class Node;
}

// What every window about guilds shows.
namespace VurHotfixRunTime::GuildHelper {

// The flags one may choose from: sprites of the atlas "GuildFlag". A guild's logo is its place in either list.
std::vector<std::string> GuildSmallIcon();
std::vector<std::string> GuildBigIcon();
// Those of one guild; empty for a logo that nobody can have.
std::string GuildSmallIcon(int logo);
std::string GuildBigIcon(int logo);

std::string MemberCount(const Msg::GuildMsg& guild);                 // of how many: "5/29"
void ShowExperience(engine::Node* bar, const Msg::GuildMsg& guild);  // towards the next level

std::string GetGuildJob(Msg::GuildPosition position);
// What a skill gives at this level; empty where it has none.
std::string GetGuildSkillDes(int SkillID, int Level);

}  // namespace VurHotfixRunTime::GuildHelper
