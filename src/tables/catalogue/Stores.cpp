/*
 * Emits the table manager code for the shop and merchant row types, one explicit instantiation for
 * each row struct.
 */
#include "tables/catalogue/Stores.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<StoreBase>;
template class QX_Table::TableManager<StoreGridBase>;
template class QX_Table::TableManager<RandomStoreBase>;
template class QX_Table::TableManager<RandomExchangeStoreBase>;
template class QX_Table::TableManager<SceneStoreBase>;
template class QX_Table::TableManager<FarmStoreBase>;
