#include "element/lua/LuaValues.h"

#include "element/core/Kept.h"
#include "element/lua/Lua.h"
#include "element/lua/Sandbox.h"
#include "framework/messages/MessageType.h"
#include "startup/log/Logger.h"
#include "tables/ColumnVisitor.h"
#include "tables/TableManager.h"

namespace ElementFramework {

using VurHotfixFramework::Registry, VurHotfixFramework::TypeDescriptor, VurHotfixFramework::Values;

namespace {

constexpr const char* kObject = "game object";

// ---- The game's objects, as scripts see them

Instance& ObjectAt(lua_State* lua, int index) {
    return **static_cast<Instance**>(luaL_checkudata(lua, index, kObject));
}

int Release(lua_State* lua) {
    delete *static_cast<Instance**>(lua_touserdata(lua, 1));
    return 0;
}

// An object, seen as its own class or as one of its base classes.
struct Described {
    const TypeDescriptor* type;
    void* object;
};
std::vector<Described> Bases(const Instance& instance) {
    std::vector<Described> all;
    void* object = instance.object;
    for (const auto* type = Registry::Find(*instance.type); type && object;
         type = type->base ? Registry::Find(*type->base) : nullptr) {
        all.push_back({type, object});
        object = type->toBase ? type->toBase(object) : nullptr;
    }
    return all;
}

// Runs object:Name(...). Finds the operation by its name and its number of arguments.
int CallOperation(lua_State* lua) {
    const Instance object = ObjectAt(lua, 1);
    const std::string name = lua_tostring(lua, lua_upvalueindex(1));
    const std::vector<Value> arguments = ReadValues(lua, 2);
    for (const Described& at : Bases(object))
        if (const auto* operation = at.type->FindOperation(name, arguments.size())) {
            Push(lua, operation->call(at.object, arguments));
            return 1;
        }
    throw std::runtime_error("there is no " + name + " with so many values");
}

int Index(lua_State* lua) {
    const Instance object = ObjectAt(lua, 1);
    const char* name = luaL_checkstring(lua, 2);
    for (const Described& at : Bases(object))
        if (const auto* field = at.type->FindField(name)) {
            Push(lua, field->get(at.object));
            return 1;
        }
    lua_pushvalue(lua, 2);
    lua_pushcclosure(lua, &Safely<&CallOperation>, 1);
    return 1;
}

void PushObject(lua_State* lua, const Instance& instance) {
    *static_cast<Instance**>(lua_newuserdatauv(lua, sizeof(Instance*), 0)) = new Instance(instance);
    if (luaL_newmetatable(lua, kObject)) {
        lua_pushcfunction(lua, &Safely<&Index>);
        lua_setfield(lua, -2, "__index");
        lua_pushcfunction(lua, &Release);
        lua_setfield(lua, -2, "__gc");
        lua_pushboolean(lua, false);
        lua_setfield(lua, -2, "__metatable");
    }
    lua_setmetatable(lua, -2);
}

// ---- Messages as scripts' tables

constexpr const char* kMessage = "message";  // the entry of a message's table that holds the message

void PushField(lua_State* lua, const Msg::FieldValue& value) {
    std::visit(
        [lua]<class T>(const T& one) {
            if constexpr (std::is_same_v<T, std::monostate>)
                lua_pushnil(lua);
            else if constexpr (std::is_same_v<T, std::shared_ptr<Msg::Message>>)
                Push(lua, std::shared_ptr<const Msg::Message>(one));
            else
                Push(lua, Value(one));
        },
        value);
}

bool IsList(Msg::FieldKind kind) { return kind >= Msg::FieldKind::Int32List; }

// ---- Table rows as scripts' tables

class RowPusher final : public QX_Table::ColumnVisitor {
public:
    explicit RowPusher(lua_State* lua) : mLua(lua) { lua_newtable(lua); }
    void Column(std::string_view name, int32_t& value) override { Set(name, int64_t{value}); }
    void Column(std::string_view name, float& value) override { Set(name, double{value}); }
    void Column(std::string_view name, std::string& value) override { Set(name, value); }
    void Column(std::string_view name, std::vector<int32_t>& values) override { SetList(name, values); }
    void Column(std::string_view name, std::vector<std::string>& values) override { SetList(name, values); }

protected:
    void BeginRecord(std::string_view name) override {
        lua_pushlstring(mLua, name.data(), name.size());
        lua_newtable(mLua);
    }
    void EndRecord() override { lua_rawset(mLua, -3); }
    size_t BeginList(std::string_view name, size_t size) override {
        BeginRecord(name);
        return size;
    }
    void BeginElement(size_t index) override {
        lua_pushinteger(mLua, static_cast<lua_Integer>(index + 1));
        lua_newtable(mLua);
    }
    void EndList() override { lua_rawset(mLua, -3); }

private:
    void Set(std::string_view name, const Value& value) {
        lua_pushlstring(mLua, name.data(), name.size());
        Push(mLua, value);
        lua_rawset(mLua, -3);
    }
    template <class T>
    void SetList(std::string_view name, const std::vector<T>& values) {
        BeginRecord(name);
        for (size_t index = 0; index < values.size(); ++index) {
            Push(mLua, ToValue(values[index]));
            lua_rawseti(mLua, -2, static_cast<lua_Integer>(index + 1));
        }
        EndRecord();
    }
    lua_State* const mLua;
};

}  // namespace

void Push(lua_State* lua, const Value& value) {
    luaL_checkstack(lua, 8, "values are nested too deep");
    std::visit(
        [lua]<class T>(const T& one) {
            if constexpr (std::is_same_v<T, std::monostate>) {
                lua_pushnil(lua);
            } else if constexpr (std::is_same_v<T, bool>) {
                lua_pushboolean(lua, one);
            } else if constexpr (std::is_same_v<T, int64_t>) {
                lua_pushinteger(lua, one);
            } else if constexpr (std::is_same_v<T, double>) {
                lua_pushnumber(lua, one);
            } else if constexpr (std::is_same_v<T, std::string>) {
                lua_pushlstring(lua, one.data(), one.size());
            } else if constexpr (std::is_same_v<T, Instance>) {
                if (*one.type == typeid(Value))  // the result of an operation that can return anything
                    Push(lua, *static_cast<const Value*>(one.object));
                else
                    PushObject(lua, one);
            } else {
                lua_newtable(lua);
                for (size_t index = 0; index < one->size(); ++index) {
                    Push(lua, (*one)[index]);
                    lua_rawseti(lua, -2, static_cast<lua_Integer>(index + 1));
                }
            }
        },
        value);
}

void Push(lua_State* lua, const std::shared_ptr<const Msg::Message>& message) {
    if (!message) return lua_pushnil(lua);
    luaL_checkstack(lua, 8, "messages are nested too deep");
    lua_newtable(lua);
    for (const Msg::Field& field : message->GetType().fields) {
        if (field.isSecret) continue;
        lua_pushlstring(lua, field.name.data(), field.name.size());
        if (IsList(field.kind)) {
            lua_newtable(lua);
            for (size_t index = 0, count = CountField(*message, field.name); index < count; ++index) {
                PushField(lua, ReadField(*message, field.name, index));
                lua_rawseti(lua, -2, static_cast<lua_Integer>(index + 1));
            }
        } else {
            PushField(lua, ReadField(*message, field.name));
        }
        lua_rawset(lua, -3);
    }
    const auto shared = std::const_pointer_cast<Msg::Message>(message);
    PushObject(lua, {dynamic_cast<void*>(shared.get()), &typeid(*shared), shared});
    lua_setfield(lua, -2, kMessage);
}

void PushRow(lua_State* lua, const QX_Table::Table& table, int64_t key) {
    RowPusher row(lua);
    if (table.VisitRow(key, row)) return;
    lua_pop(lua, 1);
    lua_pushnil(lua);
}

namespace {
// Reads a script's value. Throws when it is too deep or too long: a table may contain itself.
Value Read(lua_State* lua, int index, int depth, int& entries) {
    constexpr int kDeepest = 50, kMost = 100'000;
    if (depth > kDeepest || ++entries > kMost) throw std::runtime_error("the list is too long");
    index = lua_absindex(lua, index);
    switch (lua_type(lua, index)) {
        case LUA_TBOOLEAN: return static_cast<bool>(lua_toboolean(lua, index));
        case LUA_TNUMBER:
            if (lua_isinteger(lua, index)) return static_cast<int64_t>(lua_tointeger(lua, index));
            return static_cast<double>(lua_tonumber(lua, index));
        case LUA_TSTRING: {
            size_t length = 0;
            const char* text = lua_tolstring(lua, index, &length);
            return std::string(text, length);
        }
        case LUA_TUSERDATA: return ObjectAt(lua, index);
        case LUA_TTABLE: break;
        default: return {};
    }
    lua_getfield(lua, index, kMessage);
    if (lua_isuserdata(lua, -1)) {
        const Value message = ObjectAt(lua, -1);
        lua_pop(lua, 1);
        return message;
    }
    lua_pop(lua, 1);
    luaL_checkstack(lua, 4, "lists are nested too deep");
    auto list = std::make_shared<Values>();
    for (lua_Unsigned entry = 1; entry <= lua_rawlen(lua, index); ++entry) {
        lua_rawgeti(lua, index, static_cast<lua_Integer>(entry));
        list->push_back(Read(lua, -1, depth + 1, entries));
        lua_pop(lua, 1);
    }
    return std::shared_ptr<const Values>(list);
}
}  // namespace

Value ReadValue(lua_State* lua, int index) {
    int entries = 0;
    return Read(lua, index, 0, entries);
}

std::shared_ptr<const Msg::Message> ReadMessage(lua_State* lua, int index) {
    const Value value = ReadValue(lua, index);
    const auto* object = std::get_if<Instance>(&value);
    const bool isMessage = object && object->owner && VurHotfixFramework::FullName(*object->type).starts_with("Msg.");
    return isMessage ? std::static_pointer_cast<Msg::Message>(object->owner) : nullptr;
}

std::string ReadName(lua_State* lua, int index) {
    constexpr size_t kLongest = 500;
    size_t length = 0;
    const char* name = luaL_checklstring(lua, index, &length);
    if (length > kLongest) throw std::runtime_error("this is no name");
    return {name, length};
}

std::vector<Value> ReadValues(lua_State* lua, int first) {
    std::vector<Value> values;
    for (int index = first; index <= lua_gettop(lua); ++index) values.push_back(ReadValue(lua, index));
    return values;
}

void CheckTime(lua_State* lua) { Sandbox::Of(lua).CheckTime(); }
int Fail(lua_State* lua, const char* reason) { return luaL_error(lua, "%s", reason); }

// ---- How the game calls scripts

namespace {
int RunStep(lua_State* lua) {
    const auto& step = *static_cast<const std::function<void(lua_State*)>*>(lua_touserdata(lua, 1));
    lua_settop(lua, 0);
    step(lua);
    return 0;
}
}  // namespace

void RunIn(Sandbox& scripts, const std::function<void(lua_State*)>& step) {
    lua_State* lua = scripts.State();
    lua_pushcfunction(lua, &Safely<&RunStep>);
    lua_pushlightuserdata(lua, const_cast<std::function<void(lua_State*)>*>(&step));
    scripts.Call(1, 0);
}

struct LuaReference::Place {
    ~Place() {
        if (const auto kept = scripts.lock()) luaL_unref(kept->State(), LUA_REGISTRYINDEX, number);
    }
    const std::weak_ptr<Sandbox> scripts;
    int number = LUA_NOREF;
    const Kept room{500};  // bytes counted for a reference and its handler
};

LuaReference::LuaReference(lua_State* lua, int index) : mSandbox(Sandbox::Of(lua).weak_from_this()) {
    const auto place = std::make_shared<Place>(mSandbox);
    lua_pushvalue(lua, index);
    place->number = luaL_ref(lua, LUA_REGISTRYINDEX);
    mPlace = place;
}

void LuaReference::Push(lua_State* lua) const { lua_rawgeti(lua, LUA_REGISTRYINDEX, mPlace->number); }

std::function<int()> ReadHandler(lua_State* lua, int index) {
    luaL_checktype(lua, index, LUA_TFUNCTION);
    return [function = LuaReference(lua, index)] {
        int result = 0;
        const auto scripts = function.Scripts();
        if (!scripts) return result;
        try {
            RunIn(*scripts, [&](lua_State* inside) {
                function.Push(inside);
                lua_call(inside, 0, 1);
                result = static_cast<int>(lua_tointeger(inside, -1));
            });
        } catch (const std::exception& error) {
            Logger::LogError(std::string("script: ") + error.what());
        }
        return result;
    };
}

}  // namespace ElementFramework
