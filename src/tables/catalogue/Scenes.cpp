/*
 * Emits the table manager's code for the scene, map and search-map row types through explicit
 * instantiation.
 */
#include "tables/catalogue/Scenes.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<SceneBase>;
template class QX_Table::TableManager<MapBase>;
template class QX_Table::TableManager<SceneObjectBase>;
// Keyed by type1, a SceneObjectBase::Type, so map objects of one kind share a row.
template class QX_Table::TableManager<MapIconBase>;
template class QX_Table::TableManager<CreateSceneObjBase>;
template class QX_Table::TableManager<ChooseBase>;
template class QX_Table::TableManager<DivinationBase>;
template class QX_Table::TableManager<NewChooseBase>;
template class QX_Table::TableManager<TopicBase>;
template class QX_Table::TableManager<AsideBase>;
template class QX_Table::TableManager<AreaBase>;
// Info repeats the number of AsideBase; only the table name differs.
template class QX_Table::TableManager<AreaBossBase>;
template class QX_Table::TableManager<AreaTopicBase>;
template class QX_Table::TableManager<AreaTradeBase>;
