#include "tables/catalogue/Home.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<FarmBase>;
template class QX_Table::TableManager<CropBase>;
template class QX_Table::TableManager<CookBase>;
template class QX_Table::TableManager<RestaurantBase>;
template class QX_Table::TableManager<BuildingBase>;
