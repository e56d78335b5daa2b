#pragma once
#include "protocol/PVE.h"
#include "tables/catalogue/Scenes.h"

namespace VurHotfixRunTime {

// Returns the table's row of an object on the way through a dungeon; none when the table lacks it.
inline const SceneObjectBase* RowOf(const Msg::MapObjectData& object) {
    return SceneObjectBaseManager::instance().Find(static_cast<int>(object.SceneObjectID));
}

}  // namespace VurHotfixRunTime
