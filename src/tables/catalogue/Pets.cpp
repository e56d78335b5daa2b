#include "tables/catalogue/Pets.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<PetBase>;
template class QX_Table::TableManager<PetAttributeBase>;
template class QX_Table::TableManager<PetStartBase>;
template class QX_Table::TableManager<PetCallBase>;
