#pragma once

namespace VurHotfixRunTime {

struct AchievementInfoEvent {};
struct AchievementGetEvent {};
struct ChapterRewardInfoEvent {};  // of the nightmare chapters too, like the next
struct ChapterRewardGetEvent {};

}  // namespace VurHotfixRunTime
