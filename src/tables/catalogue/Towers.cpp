/*
 * Emits the table manager code for the abyss, tower and treasure map rows.
 */
#include "tables/catalogue/Towers.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<AbyssBase>;
template class QX_Table::TableManager<AbyssBossBase>;
template class QX_Table::TableManager<DailyTowerBase>;
template class QX_Table::TableManager<TowerRadomBase>;
// The key of this row combines ID with quality, so a lookup needs both values.
template class QX_Table::TableManager<TreasureBase>;
template class QX_Table::TableManager<TreasureAffixBase>;
template class QX_Table::TableManager<TreasureLevelBase>;
template class QX_Table::TableManager<TreasureMixBase>;
template class QX_Table::TableManager<TreasureTagBase>;
