#include "element/bridge/ElementHelper.h"

#include "element/bridge/ElementFiles.h"
#include "element/lua/Lua.h"
#include "element/lua/LuaValues.h"
#include "engine/Time.h"
#include "features/modes/searchmap/SearchMapController.h"
#include "scenes/procedures/ProcedureBase.h"
#include "tables/TableManager.h"
#include "ui/Window.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/OpenWindow.h"
#include "ui/shared/ShowError.h"

namespace ElementFramework::ElementHelper {

using VurHotfixFramework::Registry;
using VurHotfixRunTime::CommonHelper, VurHotfixRunTime::EProcedureType, VurHotfixRunTime::Game;

namespace {

std::deque<BridgeEvent>& Bridge() {
    static std::deque<BridgeEvent> sBridge;
    return sBridge;
}

const VurHotfixRunTime::Provides sTrigger(VurHotfixRunTime::Features::TriggerEvent, &TriggerEvent);

}  // namespace

// Queues an event. When too many wait, the oldest one is dropped.
void TriggerEvent(int eventId, std::shared_ptr<const Msg::Message> data) {
    constexpr size_t kMost = 500;
    Bridge().push_back({eventId, std::move(data)});
    if (Bridge().size() > kMost) Bridge().pop_front();
}

std::optional<BridgeEvent> GetEventID(int eventId) {
    const auto found = std::ranges::find(Bridge(), eventId, &BridgeEvent::EventID);
    if (found == Bridge().end()) return std::nullopt;
    BridgeEvent event = std::move(*found);
    Bridge().erase(found);
    return event;
}

void RemoveEventAll(int eventId) {
    std::erase_if(Bridge(), [eventId](const BridgeEvent& event) { return event.EventID == eventId; });
}

void ClearEvent() { Bridge().clear(); }

// ---- The functions that scripts call

namespace {

int Number(lua_State* lua, int index) { return static_cast<int>(luaL_checkinteger(lua, index)); }

// Throws when a text for the player is too long: to lay out a book would take minutes.
void CheckShown(const Value& value) {
    constexpr size_t kLongest = 5000, kMost = 1000;
    const auto* text = std::get_if<std::string>(&value);
    const auto* list = std::get_if<std::shared_ptr<const VurHotfixFramework::Values>>(&value);
    if ((text && text->size() > kLongest) || (list && (*list)->size() > kMost))
        throw std::runtime_error("nobody can read that much");
    if (list) std::ranges::for_each(**list, CheckShown);
}

// TriggerEvent(id, message): queues an event.
int Trigger(lua_State* lua) {
    TriggerEvent(Number(lua, 1), ReadMessage(lua, 2));
    return 0;
}
// GetEventID(id): takes the oldest waiting event with this id as {EventID, data}; returns nothing without one.
int TakeEvent(lua_State* lua) {
    const auto event = GetEventID(Number(lua, 1));
    if (!event) return 0;
    lua_newtable(lua);
    lua_pushinteger(lua, event->EventID);
    lua_setfield(lua, -2, "EventID");
    Push(lua, event->data);
    lua_setfield(lua, -2, "data");
    return 1;
}
int RemoveEvents(lua_State* lua) {
    RemoveEventAll(Number(lua, 1));
    return 0;
}
int Clear(lua_State*) {
    ClearEvent();
    return 0;
}

// GetConfig("ItemBase", 101001): returns a row. For tables with two key columns the second key follows.
int GetConfig(lua_State* lua) {
    const std::string_view name = luaL_checkstring(lua, 1);
    const auto& tables = QX_Table::Table::Registered();
    const auto found = std::ranges::find(tables, name, [](const auto* table) { return table->Info().name; });
    if (found == tables.end()) throw std::runtime_error("no table \"" + std::string(name) + "\"");
    int64_t key = luaL_checkinteger(lua, 2);
    if ((*found)->Info().keyColumns == 2) key = QX_Table::TableUtility::Combine(key, luaL_checkinteger(lua, 3), 4);
    PushRow(lua, **found, key);
    return 1;
}

// ShowWindow("SearchMapShopWnd", message, "3"): opens a window of kForScripts, with the values for its InitData.
int ShowWindow(lua_State* lua) {
    constexpr std::string_view kForScripts[]{"FastInstanceFinishWnd", "SearchMapChooseWnd", "SearchMapMinMapWnd",
                                             "SearchMapShopWnd",      "SerachMapTradeWnd",  "TalkWnd"};
    const std::string_view name = luaL_checkstring(lua, 1);
    if (!std::ranges::count(kForScripts, name)) throw std::runtime_error("scripts open no " + std::string(name));
    const std::vector<Value> values = ReadValues(lua, 2);
    std::ranges::for_each(values, CheckShown);
    VurHotfixRunTime::OpenWindow(name, values);
    return 0;
}
int ShowTips(lua_State* lua) {
    CheckShown(ReadValue(lua, 1));
    if (lua_isinteger(lua, 1))
        VurHotfixRunTime::TipsWnd::ShowText(Number(lua, 1));
    else
        VurHotfixRunTime::TipsWnd::ShowTips(luaL_checkstring(lua, 1));
    return 0;
}

int ShowErrorOf(lua_State* lua) {
    VurHotfixRunTime::ShowError(Number(lua, 1));
    return 0;
}
int Now(lua_State* lua) {  // returns the seconds since the game began
    lua_pushnumber(lua, engine::Time::UnscaledNow());
    return 1;
}

// RewardWnd(items): shows what the player has received.
int RewardWnd(lua_State* lua) {
    const Value items = ReadValue(lua, 1);
    CheckShown(items);
    VurHotfixRunTime::OpenWindow("RewardWnd", {items});
    return 0;
}

// HotFixAssembly_Static_Invoke("CommonHelper", "GetTranslate", {12168}): calls a function of kForScripts.
int Invoke(lua_State* lua) {
    using Arguments = std::span<const Value>;
    static const std::map<std::string, Value (*)(Arguments), std::less<>> kForScripts{
        {"CommonHelper.GetTranslate",
         [](Arguments given) -> Value { return CommonHelper::GetTranslate(FromValue<int>(given[0])); }},
        {"CommonHelper.GetMessyBase",
         [](Arguments given) -> Value { return CommonHelper::GetMessyBase(FromValue<int>(given[0])); }},
    };
    const std::string name = luaL_checkstring(lua, 1) + std::string(".") + luaL_checkstring(lua, 2);
    const auto operation = kForScripts.find(name);
    const auto arguments = FromValue<std::vector<Value>>(ReadValue(lua, 3));
    if (operation == kForScripts.end() || arguments.empty()) throw std::runtime_error("scripts call no " + name);
    Push(lua, operation->second(arguments));
    return 1;
}

// LoadElement("tea.json"): loads a file and returns whether its elements can be attached.
int LoadElement(lua_State* lua) {
    lua_pushboolean(lua, ElementFiles::LoadElement(luaL_checkstring(lua, 1)));
    return 1;
}

// GetController(name): returns a controller, if it describes itself for scripts.
int GetController(lua_State* lua) {
    const auto* type = Registry::Find(luaL_checkstring(lua, 1));
    if (!type || !type->instance || !Registry::IsA(*type, typeid(VurHotfixFramework::ControllerBase))) return 0;
    Push(lua, Instance{type->instance(), type->type, nullptr});
    return 1;
}

// ChangeState(procedure): takes the player to the search map, or back to the town.
int ChangeState(lua_State* lua) {
    const auto next = static_cast<EProcedureType>(Number(lua, 1));
    if (next != EProcedureType::Battle && next != EProcedureType::House) throw std::runtime_error("no way there");
    Game::EventMgr().Fire(VurHotfixRunTime::ProcedureEvents::TransProcedureArgs{next});
    return 0;
}

int InmapBattle(lua_State* lua) {
    lua_pushboolean(lua, VurHotfixRunTime::SearchMapController::IsOnMap());
    return 1;
}

}  // namespace

void Open(lua_State* lua) {
    constexpr luaL_Reg kAll[]{{"TriggerEvent", &Safely<&Trigger>},
                              {"GetEventID", &Safely<&TakeEvent>},
                              {"RemoveEventAll", &Safely<&RemoveEvents>},
                              {"ClearEvent", &Safely<&Clear>},
                              {"GetConfig", &Safely<&GetConfig>},
                              {"ShowWindow", &Safely<&ShowWindow>},
                              {"ShowTips", &Safely<&ShowTips>},
                              {"ShowError", &Safely<&ShowErrorOf>},
                              {"Now", &Safely<&Now>},
                              {"RewardWnd", &Safely<&RewardWnd>},
                              {"HotFixAssembly_Static_Invoke", &Safely<&Invoke>},
                              {"LoadElement", &Safely<&LoadElement>},
                              {"GetController", &Safely<&GetController>},
                              {"ChangeState", &Safely<&ChangeState>},
                              {"InmapBattle", &Safely<&InmapBattle>},
                              {nullptr, nullptr}};
    luaL_newlib(lua, kAll);
    OpenSceneObjects(lua);
    lua_setglobal(lua, "ElementHelper");
}

}  // namespace ElementFramework::ElementHelper
