#pragma once
#include "protocol/PVE.h"
#include "tables/catalogue/Scenes.h"

namespace VurHotfixRunTime {

// Kinds of objects on the way through a dungeon: values of SceneObjectBase::Type.
namespace ESceneObjType {
constexpr int Monster = 1;         // enemies, unseen until the party meets them
constexpr int InteractiveObj = 2;  // what the party can touch
constexpr int Obstacle = 3;        // blocks the way, as Obstacle2 does
constexpr int Trap = 4;
constexpr int Obstacle2 = 8;
}  // namespace ESceneObjType

// Returns the table's row of an object on the way through a dungeon; none when the table lacks it.
inline const SceneObjectBase* RowOf(const Msg::MapObjectData& object) {
    return SceneObjectBaseManager::instance().Find(static_cast<int>(object.SceneObjectID));
}

}  // namespace VurHotfixRunTime
