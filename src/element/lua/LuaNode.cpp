// Steps that are written as scripts, and the step that runs the scripts.
#include <lua.hpp>

#include "element/bridge/ElementFiles.h"
#include "element/bridge/ElementHelper.h"
#include "element/core/Node.h"
#include "element/lua/LuaValues.h"
#include "element/lua/Sandbox.h"
#include "engine/Time.h"

namespace ElementFramework {

namespace {

// What scripts have registered, by its key.
std::map<std::string, LuaReference>& Pools() {
    static std::map<std::string, LuaReference> sPools;
    return sPools;
}

// LuaNode.Regesiter("sweep", table): the later one counts for nodes that connect from then on.
int Regesiter(lua_State* lua) {
    const std::string key = luaL_checkstring(lua, 1);
    luaL_checktype(lua, 2, LUA_TTABLE);
    Pools().insert_or_assign(key, LuaReference(lua, 2));
    return 0;
}

std::shared_ptr<Sandbox> InitallLua() {
    const auto scripts = std::make_shared<Sandbox>(ElementFiles::Scripts());
    Within(*scripts, [](lua_State* lua) {
        constexpr luaL_Reg kNode[]{{"Regesiter", &Safely<&Regesiter>}, {nullptr, nullptr}};
        luaL_newlib(lua, kNode);
        lua_setglobal(lua, "LuaNode");
        ElementHelper::Open(lua);
    });
    scripts->Run("chunk", "require ('lua/UIInstail')");
    return scripts;
}

}  // namespace

// What a node offers its script by a name.
struct LuaVar final : Object {
    std::string key;
    Value value;
};

// Runs a script's table: Init gives the node's own instance, whose operations are called as the node's are. Without a
// script it is passed over.
class LuaNode final : public Node {
public:
    std::string DisplayName, url = "NULL";
    std::vector<std::shared_ptr<LuaVar>> types;

    void OnElementExit() override {
        Node::OnElementExit();
        Call("OnElementExit");
    }

protected:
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
        Within(*scripts, [&](lua_State* lua) {
            registered->second.Push(lua);
            lua_getfield(lua, 1, "Init");
            lua_insert(lua, 1);
            PushNode(lua);
            lua_call(lua, 2, 1);
            if (lua_istable(lua, -1)) mInstance = LuaReference(lua, -1);
        });
        Call("Awake");
    }

    // The node as its script sees it: {url = "sweep", types = {...}}.
    void PushNode(lua_State* lua) const {
        lua_newtable(lua);
        Push(lua, Value(url));
        lua_setfield(lua, -2, "url");
        lua_newtable(lua);
        for (const auto& variable : types) {
            Push(lua, variable->value);
            lua_setfield(lua, -2, variable->key.c_str());
        }
        lua_setfield(lua, -2, "types");
    }

    // What it returns: how the node's sequence goes on.
    int Call(const char* operation) {
        int result = 1;
        if (const auto scripts = mInstance.Scripts())
            Within(*scripts, [&](lua_State* lua) {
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

// Runs the scripts, from the module "lua/UIInstail" on, for as long as it is there.
class LuaEnv final : public Node {
public:
    std::shared_ptr<FloatVar> Interval = std::make_shared<FloatVar>();

protected:
    void OnStart() override { mScripts = InitallLua(); }
    int OnUpdate() override {
        const double now = engine::Time::UnscaledNow();
        if (now - mLastTick >= static_cast<double>(Interval->getValue())) {
            mLastTick = now;
            mScripts->CollectGarbage();
        }
        return 0;
    }

private:
    std::shared_ptr<Sandbox> mScripts;
    double mLastTick = 0;
};

namespace {
const auto sVar = Describe<LuaVar, Object>().Field("key", &LuaVar::key).Field("value", &LuaVar::value);
const auto sNode = Describe<LuaNode, Node>()
                       .Field("DisplayName", &LuaNode::DisplayName)
                       .Field("url", &LuaNode::url)
                       .Field("types", &LuaNode::types);
const auto sEnv = Describe<LuaEnv, Node>().Field("Interval", &LuaEnv::Interval);
}  // namespace

}  // namespace ElementFramework
