#pragma once
#include "framework/messages/Message.h"
#include "standard.h"

struct lua_State;

// Connects the game and the scripts: the game fires numbered events, which wait for a script; scripts read tables, open
// windows and call the operations that controllers describe for them.
namespace ElementFramework::ElementHelper {

struct BridgeEvent {
    int EventID = 0;
    std::shared_ptr<const Msg::Message> data;
};

void TriggerEvent(int eventId, std::shared_ptr<const Msg::Message> data);
std::optional<BridgeEvent> GetEventID(int eventId);  // takes the oldest event with this id
void RemoveEventAll(int eventId);
void ClearEvent();

// Gives scripts the global table "ElementHelper". ElementHelper.cpp has its functions for events, tables and windows,
// SceneObjects.cpp those for screens, nodes and touches.
void Open(lua_State* lua);
void OpenSceneObjects(lua_State* lua);  // adds the functions of SceneObjects.cpp to the table on the stack
// Destroys all nodes that scripts have put into the scene.
void DestroySceneObjects();

}  // namespace ElementFramework::ElementHelper
