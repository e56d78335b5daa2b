#include "tables/catalogue/Characters.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<PlayerAttributeBase>;
template class QX_Table::TableManager<CreatingRoleBase>;
template class QX_Table::TableManager<SkinBase>;
template class QX_Table::TableManager<TopGradeBase>;
template class QX_Table::TableManager<TopGradeAttributeBase>;
template class QX_Table::TableManager<RespawnAttributeBase>;
template class QX_Table::TableManager<AttrTestChooseBase>;
template class QX_Table::TableManager<AttrTestChooseTextBase>;
template class QX_Table::TableManager<FightingCapacityBase>;
