/*
 * Instantiates the managers for the guild, boss, war and arena tables.
 */
#include "tables/catalogue/Guild.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<GuildBase>;
template class QX_Table::TableManager<GuildContributionBase>;
template class QX_Table::TableManager<GuildSkillBase>;
template class QX_Table::TableManager<GuildBossBase>;
template class QX_Table::TableManager<GuildBossRankReward>;
template class QX_Table::TableManager<GuildWarBase>;
// ArenaRankRewardBaseManager is an alias of this same specialization, not a second type.
template class QX_Table::TableManager<ArenaRankRewardBase>;
