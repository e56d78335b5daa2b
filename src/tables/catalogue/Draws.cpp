/*
 * Generates the table manager code for the rows of draws, wishes, integral event and season pass.
 */
#include "tables/catalogue/Draws.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<LuckyDrawBase>;
template class QX_Table::TableManager<ActivityWishBase>;
template class QX_Table::TableManager<ActIntegralEventBase>;
template class QX_Table::TableManager<SeasonPassEventBase>;
template class QX_Table::TableManager<SeasonPassReward>;
