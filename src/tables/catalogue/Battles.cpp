#include "tables/catalogue/Battles.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<BattleBase>;
template class QX_Table::TableManager<BossBase>;
template class QX_Table::TableManager<SegmentBase>;
