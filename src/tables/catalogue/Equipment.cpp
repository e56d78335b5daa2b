/*
 * Generates the table manager code for equipment, suit and gem rows; a program may hold just one
 * such explicit instantiation per row type.
 */
#include "tables/catalogue/Equipment.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<EquipBaseNew>;
template class QX_Table::TableManager<EquipMeltingBase>;
template class QX_Table::TableManager<EquipPrefixNameBase>;
template class QX_Table::TableManager<SuitEquipBase>;
template class QX_Table::TableManager<SuitAttributeBase>;
template class QX_Table::TableManager<GemBase>;
template class QX_Table::TableManager<GemMixBase>;
