#pragma once

namespace VurHotfixRunTime {

struct AchievementInfoEvent {};
struct AchievementGetEvent {};
struct ChapterRewardInfoEvent {};  // this event and the next are also fired for nightmare chapters
struct ChapterRewardGetEvent {};

}  // namespace VurHotfixRunTime
