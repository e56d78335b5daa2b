#pragma once
#include "framework/messages/Message.h"
#include "standard.h"

struct lua_State;

// What the game and the scripts have of each other: the game tells of numbered events, which wait for a script; scripts
// read tables, open windows and ask controllers for what these describe.
namespace ElementFramework::ElementHelper {

struct BridgeEvent {
    int EventID = 0;
    std::shared_ptr<const Msg::Message> data;
};

void TriggerEvent(int eventId, std::shared_ptr<const Msg::Message> data);
std::optional<BridgeEvent> GetEventID(int eventId);  // the oldest of this kind
void RemoveEventAll(int eventId);
void ClearEvent();

// Gives scripts the global table "ElementHelper"; its functions stand at the ends of ElementHelper.cpp, for the game's
// things, and of SceneObjects.cpp, for those that are seen.
void Open(lua_State* lua);
void OpenSceneObjects(lua_State* lua);  // adds them to the table on the stack
// What scripts have put into the scene goes.
void DestroySceneObjects();

}  // namespace ElementFramework::ElementHelper
