#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// What the chapters' map asks of the guild war.
namespace Features {
struct DeclaredWar {  // the war that this guild declared on a chapter; no name: no war
    std::string guildName, flag;
    int rate = 0;
};
inline Provided<DeclaredWar(int chapterId)> GetDeclareWarInfo = OrPending("GuildWarController::GetDeclareWarInfo");
inline Provided<void()> ReqGuildWarMapInfo = OrPending("GuildWarController::ReqGuildWarMapInfo");
}  // namespace Features

namespace ChapterEvent {
struct GuildWarChapterInfoEvent {};  // fired by the guild war: who holds and who wants the chapters
}  // namespace ChapterEvent

}  // namespace VurHotfixRunTime
