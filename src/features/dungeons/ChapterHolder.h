#pragma once
#include "framework/Provided.h"

namespace VurHotfixRunTime {

// What the chapters' map asks of the guild war.
namespace Features {
struct ChapterHolder {  // the guild that has declared war on a chapter; without a name there is none
    std::string guildName, flag;
    int rate = 0;
};
inline Provided<ChapterHolder(int chapterId)> GetDeclareWarInfo = OrPending("GuildWarController::GetDeclareWarInfo");
inline Provided<void()> ReqGuildWarMapInfo = OrPending("GuildWarController::ReqGuildWarMapInfo");
}  // namespace Features

namespace ChapterEvent {
struct GuildWarChapterInfoEvent {};  // fired by the guild war: who holds and who wants the chapters
}  // namespace ChapterEvent

}  // namespace VurHotfixRunTime
