#include "tables/catalogue/Chapters.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<ChapterBase>;
template class QX_Table::TableManager<ChapterRewardBase>;
template class QX_Table::TableManager<ChapterRewardHrBase>;
template class QX_Table::TableManager<DailyChallengeTageBase>;
template class QX_Table::TableManager<DailyChallengeBase>;
template class QX_Table::TableManager<WorldBossRankReward>;
