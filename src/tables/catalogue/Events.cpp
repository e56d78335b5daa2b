/*
 * Compiles the table managers for the sign-in and event rows in this one translation unit.
 * Explicit instantiation emits only members whose definitions are already visible, so both
 * includes must stay above the template lines.
 */
#include "tables/catalogue/Events.h"

#include "tables/TableDefinition.h"

// A program may hold only one such definition per row type.
template class QX_Table::TableManager<SevenDayBase>;
template class QX_Table::TableManager<SevenDayRewardBase>;
template class QX_Table::TableManager<SevenDay2Base>;
template class QX_Table::TableManager<SevenDay2Event>;
template class QX_Table::TableManager<SevenDay2RewardBase>;
template class QX_Table::TableManager<SevenDay3Base>;
template class QX_Table::TableManager<SevenDay3Event>;
template class QX_Table::TableManager<SevenDay3RewardBase>;
template class QX_Table::TableManager<SignBase>;
template class QX_Table::TableManager<LoginRewardBase>;
template class QX_Table::TableManager<LoginActivityBase>;
template class QX_Table::TableManager<LevelRewardBase>;
template class QX_Table::TableManager<OnLineRewardbase>;
template class QX_Table::TableManager<PowerReturnBase>;
