/*
 * Instantiates the table managers of unit rows and monster attribute rows.
 */
#include "tables/catalogue/Units.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<UnitBase>;
template class QX_Table::TableManager<MonsterAttributeBase>;
