#pragma once

// What happens to the player's guild, and what he finds of others.
namespace VurHotfixRunTime::GuildWndEvent {

struct GuildList {};       // other guilds: a new list, or what a search has found
struct GuildInfo {};       // the guild as a whole; or the player is in none any more
struct GuildApplyList {};  // who wants to join
struct GuildBaseInfo {     // level, experience, flag or notice
    bool IsLvUp;
};
struct GUildContribute {};      // the player has donated
struct GUildCBTimeUpdate {};    // when the next welfare is due
struct GUildMemberInfoUpdate {  // one has come or gone, or is another now
    int64_t PlayerID;
};
struct GuildSkillsInfo {};
struct GuildLearnSkill {
    int SkillID, Level;
};
struct Guide4GuildEvent {};  // whether the guild's guide is due: fired by the guide

}  // namespace VurHotfixRunTime::GuildWndEvent
