/*
 * Explicitly instantiates the table manager for the skill and buff rows.
 */
#include "tables/catalogue/Skills.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<SkillBase>;
// The key combines ID and Level, giving each skill level its own row.
template class QX_Table::TableManager<SkillAttributeBase>;
template class QX_Table::TableManager<UnitSkillBase>;
template class QX_Table::TableManager<SkillTrainingBase>;
template class QX_Table::TableManager<SkillPreviewBase>;
template class QX_Table::TableManager<BuffBase>;
template class QX_Table::TableManager<BuffEffectBase>;
