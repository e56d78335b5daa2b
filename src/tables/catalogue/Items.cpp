#include "tables/catalogue/Items.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<ItemBase>;
template class QX_Table::TableManager<RewardBase>;
template class QX_Table::TableManager<DropGroupBase>;
template class QX_Table::TableManager<DropExchangeBase>;
template class QX_Table::TableManager<BackpackExpandBase>;
template class QX_Table::TableManager<ObtainWayBase>;
