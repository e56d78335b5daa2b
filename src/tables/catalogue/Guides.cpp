/*
 * Instantiates the managers for guide steps and their starting actions.
 */
#include "tables/catalogue/Guides.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<GuideBase>;
template class QX_Table::TableManager<ActionGuideBase>;
