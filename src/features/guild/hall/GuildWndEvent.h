#pragma once

// Events about the player's guild, and about other guilds that he looks for.
namespace VurHotfixRunTime::GuildWndEvent {

struct GuildList {};       // a list of guilds, or of a search's results, was received
struct GuildInfo {};       // the whole guild was received, or the player has left it
struct GuildApplyList {};  // the list of applicants has changed
struct GuildBaseInfo {     // level, experience, flag or notice has changed
    bool IsLvUp;
};
struct GUildContribute {};      // the player has donated
struct GUildCBTimeUpdate {};    // the time of the guild's next gift has changed
struct GUildMemberInfoUpdate {  // a member has come, left or changed
    int64_t PlayerID;
};
struct GuildSkillsInfo {};
struct GuildLearnSkill {
    int SkillID, Level;
};
struct Guide4GuildEvent {};  // fired by GuideController when the server has told whether the guild's guide is due

}  // namespace VurHotfixRunTime::GuildWndEvent
