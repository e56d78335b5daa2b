#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// What the chapters' map asks of the guild war.
namespace Features {
struct DeclaredWar {  // the guild that holds a chapter, and its tax in percent; no name: no guild
    std::string guildName, flag;
    int rate = 0;
};
inline Provided<DeclaredWar(int chapterId)> GetDeclareWarInfo = OrPending("GuildWarController::GetDeclareWarInfo");
inline Provided<void()> ReqGuildWarMapInfo = OrPending("GuildWarController::ReqGuildWarMapInfo");
}  // namespace Features

namespace ChapterEvent {
struct GuildWarChapterInfoEvent {};  // news of the guild war: which guilds hold the chapters or bid for them
}  // namespace ChapterEvent

}  // namespace VurHotfixRunTime
