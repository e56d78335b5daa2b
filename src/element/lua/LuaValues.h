#pragma once
#include "element/core/Object.h"
#include "framework/messages/Message.h"

struct lua_State;

namespace QX_Table {
class Table;
}

namespace ElementFramework {

class Sandbox;

// Gives a script a value of the game. Messages and table rows become tables with the names of their fields; of an
// object a script can only call the operations, and read the fields, that its class describes
// (framework/registry/Registry.h).
void Push(lua_State* lua, const Value& value);
void Push(lua_State* lua, const std::shared_ptr<const Msg::Message>& message);
// Gives a script a table's row, or nil when there is no such row.
void PushRow(lua_State* lua, const QX_Table::Table& table, int64_t key);
// Reads a script's value. A message's table becomes the message again; other tables become lists.
Value ReadValue(lua_State* lua, int index);
std::shared_ptr<const Msg::Message> ReadMessage(lua_State* lua, int index);  // null when it is no message
std::vector<Value> ReadValues(lua_State* lua, int first);  // reads the value at `first` and all after it
// Reads a name from the script. Throws when it is too long.
std::string ReadName(lua_State* lua, int index);
// Reads an object. Throws when it is not of this class.
template <class T>
std::shared_ptr<T> ReadObject(lua_State* lua, int index) {
    if (auto object = FromValue<std::shared_ptr<T>>(ReadValue(lua, index))) return object;
    throw std::invalid_argument("an object is missing");
}

// Runs a step in the scripts' state; an error of the scripts comes back as std::runtime_error. Code that scripts have
// not called may touch their values only inside such a step.
void RunIn(Sandbox& scripts, const std::function<void(lua_State*)>& step);

// Keeps a function or a table of a script for later use, as long as the scripts run.
class LuaReference {
public:
    LuaReference() = default;
    LuaReference(lua_State* lua, int index);
    std::shared_ptr<Sandbox> Scripts() const { return mSandbox.lock(); }
    void Push(lua_State* lua) const;

private:
    struct Place;
    std::weak_ptr<Sandbox> mSandbox;
    std::shared_ptr<const Place> mPlace;
};

// Returns a C++ handler that calls a script's function and returns its number, or 0. Errors are only logged.
std::function<int()> ReadHandler(lua_State* lua, int index);

// Wraps a function that scripts can call: its exceptions become errors of the script.
template <int (*Function)(lua_State*)>
int Safely(lua_State* lua);
int Fail(lua_State* lua, const char* reason);  // throws the reason as an error of the script
void CheckTime(lua_State* lua);

template <int (*Function)(lua_State*)>
int Safely(lua_State* lua) {
    std::string reason;
    try {
        CheckTime(lua);  // some functions take long, and scripts may call them again and again
        return Function(lua);
    } catch (const std::exception& error) {
        reason = error.what();
    }
    return Fail(lua, reason.c_str());
}

}  // namespace ElementFramework
