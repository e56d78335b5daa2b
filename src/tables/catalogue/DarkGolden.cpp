/*
 * Instantiates the table manager for the row types of dark-golden equipment and ornaments, so that
 * its member code is generated in this unit.
 */
#include "tables/catalogue/DarkGolden.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<DarkGoldenEquipBase>;
template class QX_Table::TableManager<DarkGoldenComposeBase>;
template class QX_Table::TableManager<DarkGoldenBookBase>;
template class QX_Table::TableManager<OrnamentsBase>;
template class QX_Table::TableManager<OrnamentNameBase>;
template class QX_Table::TableManager<OrnamentAttributeBase>;
