/*
 * Emits the table manager code for the text and parameter rows.
 */
#include "tables/catalogue/Texts.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<TranslateBase>;
template class QX_Table::TableManager<MessyBase>;
// Has the same columns and Info number as MessyBase but is a distinct type, so it gets a separate
// manager.
template class QX_Table::TableManager<MixedBase>;
template class QX_Table::TableManager<ErrorCode>;
template class QX_Table::TableManager<SystemMessageBase>;
template class QX_Table::TableManager<MailBase>;
template class QX_Table::TableManager<RandomNameBase>;
template class QX_Table::TableManager<ExtraParamBase>;
