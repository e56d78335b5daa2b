/*
 * Emits the table manager code for the task, story and feature-unlock rows. An explicit
 * instantiation may be defined only once in a program, so none of these lines can be repeated in
 * another source file.
 */
#include "tables/catalogue/Tasks.h"

#include "tables/TableDefinition.h"

template class QX_Table::TableManager<TaskBase>;
template class QX_Table::TableManager<TaskDailyRewardBase>;
template class QX_Table::TableManager<AchievementEvent>;
template class QX_Table::TableManager<StoryBase>;
template class QX_Table::TableManager<StoryTextBase>;
template class QX_Table::TableManager<FunctionBase>;
template class QX_Table::TableManager<ModuleBase>;
template class QX_Table::TableManager<MenuBase>;
template class QX_Table::TableManager<DailyGrowBase>;
template class QX_Table::TableManager<DailyGrowTagBase>;
