// Nodes that are written as scripts, and the node that runs the scripts.
#include <ranges>

#include "element/bridge/ElementFiles.h"
#include "element/bridge/ElementHelper.h"
#include "element/bridge/ResourceMgr.h"
#include "element/core/Element.h"
#include "element/core/ElementFile.h"
#include "element/core/Node.h"
#include "element/lua/Lua.h"
#include "element/lua/LuaValues.h"
#include "element/lua/Sandbox.h"
#include "engine/Time.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

namespace {

// Returns the tables that scripts have registered, by their keys.
std::map<std::string, LuaReference>& Pools() {
    static std::map<std::string, LuaReference> sPools;
    return sPools;
}

// LuaNode.Regesiter("sweep", table): registers the table whose functions run for nodes with the url "sweep".
int Regesiter(lua_State* lua) {
    const std::string key = ReadName(lua, 1);
    luaL_checktype(lua, 2, LUA_TTABLE);
    Pools().insert_or_assign(key, LuaReference(lua, 2));
    return 0;
}

// UtilsHelper.CalculateHash("gameObject"): returns the key that a name has among an entity's data.
int CalculateHash(lua_State* lua) {
    lua_pushinteger(lua, static_cast<int>(ElementFile::CalculateHash(luaL_checkstring(lua, 1))));
    return 1;
}
// Element.GetElementByName("Group.Name"): returns an element's id, to attach it by; 0 when there is none. Also takes
// the name's hash.
int GetElementByName(lua_State* lua) {
    lua_pushinteger(lua, lua_isinteger(lua, 1)
                             ? ElementFile::GetElementByName(static_cast<uint32_t>(lua_tointeger(lua, 1)))
                             : ElementFile::GetElementByName(std::string_view(luaL_checkstring(lua, 1))));
    return 1;
}

template <int (*Function)(lua_State*)>
void AddGlobal(lua_State* lua, const char* table, const char* name) {
    lua_newtable(lua);
    lua_pushcfunction(lua, &Safely<Function>);
    lua_setfield(lua, -2, name);
    lua_setglobal(lua, table);
}

using Assets = std::vector<std::shared_ptr<TextAssetVar>>;

// Returns a function that finds scripts: first in files, then in the bundles that the node names.
Sandbox::Modules ModulesOf(const Assets& assets, ElementFiles::From from) {
    return [files = ElementFiles::Scripts(from), assets](const std::string& name) -> std::optional<std::string> {
        if (auto script = files(name)) return script;
        for (const auto& asset : assets)
            if (auto script = FindText(*asset, name)) return script;
        return std::nullopt;
    };
}

std::shared_ptr<Sandbox> InitallLua(const Assets& assets, ElementFiles::From from) {
    const auto scripts = std::make_shared<Sandbox>(ModulesOf(assets, from));
    RunIn(*scripts, [](lua_State* lua) {
        AddGlobal<&Regesiter>(lua, "LuaNode", "Regesiter");
        AddGlobal<&CalculateHash>(lua, "UtilsHelper", "CalculateHash");
        AddGlobal<&GetElementByName>(lua, "Element", "GetElementByName");
        ElementHelper::Open(lua);
        Push(lua, Instance{&ResourceMgr::Instance(), &typeid(ResourceMgr), nullptr});
        lua_setglobal(lua, "ResourceMgr");
    });
    scripts->Run("chunk", "require ('lua/UIInstail')");
    return scripts;
}

}  // namespace

// A named value that a node passes to its script.
struct LuaVar final : Object {
    std::string key;
    Value value;
};

// Runs a script's table: its Init makes an instance for this node, whose OnStart, OnUpdate and OnExit run with the
// node's own. A node without a script is done at once.
class LuaNode final : public Node {
public:
    std::string DisplayName, url = "NULL";
    std::vector<std::shared_ptr<LuaVar>> types;

    void OnElementExit() override {
        Node::OnElementExit();
        Call("OnElementExit");
    }

protected:
    void OnWake() override { Call("Awake"); }  // runs again each time that the node's element enters
    void OnStart() override {
        if (!mInstance.Scripts()) ConnectLua();
        Call("OnStart");
    }
    int OnUpdate() override { return mInstance.Scripts() ? Call("OnUpdate") : 1; }
    void OnExit() override { Call("OnExit"); }

private:
    void ConnectLua() {
        const auto registered = Pools().find(url);
        const auto scripts = registered == Pools().end() ? nullptr : registered->second.Scripts();
        if (!scripts) return;
        RunIn(*scripts, [&](lua_State* lua) {
            registered->second.Push(lua);
            lua_getfield(lua, 1, "Init");
            lua_insert(lua, 1);
            PushNode(lua);
            lua_call(lua, 2, 1);
            if (lua_istable(lua, -1)) mInstance = LuaReference(lua, -1);
        });
        Call("Awake");
    }

    // Pushes the node as its script sees it: {url = "sweep", types = {...}, host = the entity}.
    void PushNode(lua_State* lua) {
        lua_newtable(lua);
        Push(lua, Value(url));
        lua_setfield(lua, -2, "url");
        lua_newtable(lua);
        // Writes the last variable first: of two variables with the same key, the first one then counts.
        for (const auto& variable : types | std::views::reverse) {
            Push(lua, variable->value);
            lua_setfield(lua, -2, variable->key.c_str());
        }
        lua_setfield(lua, -2, "types");
        Push(lua, VurHotfixFramework::ToValue(std::static_pointer_cast<Entity>(Host().weak_from_this().lock())));
        lua_setfield(lua, -2, "host");
    }

    // Calls a function of the script's instance and returns its result, by which the node's sequence moves.
    int Call(const char* operation) {
        int result = 1;
        if (const auto scripts = mInstance.Scripts())
            RunIn(*scripts, [&](lua_State* lua) {
                mInstance.Push(lua);
                if (lua_getfield(lua, 1, operation) != LUA_TFUNCTION) return;
                lua_insert(lua, 1);
                lua_call(lua, 1, 1);
                result = static_cast<int>(lua_tointeger(lua, -1));
            });
        return result;
    }

    LuaReference mInstance;
};

// Runs the scripts, from the module "lua/UIInstail" on, for as long as the node exists.
class LuaEnv final : public Node {
public:
    Assets Luas;
    std::shared_ptr<FloatVar> Interval = std::make_shared<FloatVar>();

protected:
    // Starts the scripts that the server has sent, or, if they fail at once, those that came with the application.
    void OnStart() override {
        if (std::exchange(mIsTried, true)) return;
        try {
            mScripts = InitallLua(Luas, ElementFiles::From::Anywhere);
        } catch (const std::exception& error) {
            Logger::LogErrorFormat("the scripts do not begin: {0}", error.what());
            mScripts = InitallLua(Luas, ElementFiles::From::Package);
        }
    }
    int OnUpdate() override {
        if (!mScripts) return 0;
        const double now = engine::Time::UnscaledNow();
        if (now - mLastTick >= static_cast<double>(Interval->getValue())) {
            mLastTick = now;
            mScripts->CollectGarbage();
        }
        return 0;
    }

private:
    std::shared_ptr<Sandbox> mScripts;
    bool mIsTried = false;
    double mLastTick = 0;
};

namespace {
const auto sVar = Describe<LuaVar, Object>().Field("key", &LuaVar::key).Field("value", &LuaVar::value);
const auto sNode = Describe<LuaNode, Node>()
                       .Field("DisplayName", &LuaNode::DisplayName)
                       .Field("url", &LuaNode::url)
                       .Field("types", &LuaNode::types);
const auto sEnv = Describe<LuaEnv, Node>().Field("Luas", &LuaEnv::Luas).Field("Interval", &LuaEnv::Interval);
}  // namespace

}  // namespace ElementFramework
