/*
 * Explicitly instantiates the table manager for the recharge row types, which emits its member
 * code in this translation unit.
 */
#include "tables/catalogue/Recharge.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<RechargeBase>;
template class QX_Table::TableManager<RechargeCardBase>;
template class QX_Table::TableManager<RechargeCountRewardBase>;
template class QX_Table::TableManager<RechargeDropBase>;
template class QX_Table::TableManager<RechargeExchangeBase>;
template class QX_Table::TableManager<RechargeGiftBase>;
template class QX_Table::TableManager<RechargeGift2Base>;
// Info holds the same number here as for RechargeGift2Base, so only the name in it tells the two
// tables apart.
template class QX_Table::TableManager<RechargeGift3Base>;
template class QX_Table::TableManager<RechargeInvestBase>;
template class QX_Table::TableManager<RechargeSeasonPass>;
template class QX_Table::TableManager<RechargeStoreBase>;
template class QX_Table::TableManager<RechargeStore2Base>;
