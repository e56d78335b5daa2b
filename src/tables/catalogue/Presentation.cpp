#include "tables/catalogue/Presentation.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<AudioBase>;
template class QX_Table::TableManager<ActionAudioBase>;
template class QX_Table::TableManager<UIEffectBase>;
template class QX_Table::TableManager<UnitUIScaleFactorBase>;
template class QX_Table::TableManager<ItemImageBase>;
template class QX_Table::TableManager<GemImageBase>;
template class QX_Table::TableManager<CloseupBase>;
