#pragma once
#include "standard.h"

namespace Msg {
struct GuildMsg;
enum class GuildPosition : int32_t;
}  // namespace Msg

namespace engine {
class Node;
}

// Texts and pictures that all windows about guilds show.
namespace VurHotfixRunTime::GuildHelper {

// Return the sprites of all flags, in the atlas "GuildFlag". A guild's logo is the place of its flag in both lists.
std::vector<std::string> GuildSmallIcon();
std::vector<std::string> GuildBigIcon();
// Return the sprite of one guild's flag; empty if no flag has this logo.
std::string GuildSmallIcon(int logo);
std::string GuildBigIcon(int logo);

std::string MemberCount(const Msg::GuildMsg& guild);                 // "5/29": members and places
void ShowExperience(engine::Node* bar, const Msg::GuildMsg& guild);  // shows the progress to the next level

std::string GetGuildJob(Msg::GuildPosition position);
// Returns the text on a guild skill's effect at this level; empty if the skill has no such level.
std::string GetGuildSkillDes(int SkillID, int Level);

}  // namespace VurHotfixRunTime::GuildHelper
