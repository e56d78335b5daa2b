/*
 * Generates the manager code for follower, weapon and dispatch tables, with one explicit
 * instantiation per keyed row type in the header.
 */
#include "tables/catalogue/Followers.h"

#include "tables/TableDefinition.h"

// Nested structs such as StageProperty have no Key or Info and get no line.
template class QX_Table::TableManager<RetinueBase>;
template class QX_Table::TableManager<RetinueAttributeBase>;
template class QX_Table::TableManager<RetinueCharacterBase>;
template class QX_Table::TableManager<RetinueStarBase>;
template class QX_Table::TableManager<RetinueWeaponUpgradeBase>;
template class QX_Table::TableManager<RetinueDispatchBase>;
template class QX_Table::TableManager<RetinueDispConditionBase>;
template class QX_Table::TableManager<RetinueFeaturesBase>;
template class QX_Table::TableManager<RetinueDispatchReportBase>;
template class QX_Table::TableManager<RetinueFriendshipBase>;
