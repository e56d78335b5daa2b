// The functions with which scripts show screens, place nodes and figures, and ask for touches.
#include "element/bridge/ElementHelper.h"
#include "element/bridge/ElementScreen.h"
#include "element/bridge/ResourceMgr.h"
#include "element/lua/Lua.h"
#include "element/lua/LuaValues.h"
#include "engine/Asset.h"
#include "engine/Node.h"
#include "engine/system/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider.h"
#include "engine/world/Skeleton.h"
#include "framework/Game.h"
#include "startup/basics/TimeHelper.h"
#include "ui/framework/WindowsManager.h"
#include "world/builders/TouchHelper.h"

namespace ElementFramework::ElementHelper {

using VurHotfixFramework::Registry;
using VurHotfixRunTime::Game;

namespace {

// Returns the nodes that scripts have put into the scene. Raycast finds only these nodes and what is below them.
std::vector<engine::Ref<engine::Node>>& MadeNodes() {
    static std::vector<engine::Ref<engine::Node>> sMade;
    std::erase_if(sMade, [](const auto& node) { return !node; });
    return sMade;
}

float Decimal(lua_State* lua, int index) { return static_cast<float>(luaL_checknumber(lua, index)); }

// Reads a node, or the node of a screen, from the stack.
engine::Node& NodeAt(lua_State* lua, int index) {
    const Value value = ReadValue(lua, index);
    const auto* object = std::get_if<Instance>(&value);
    if (object && *object->type == typeid(ElementScreen))
        if (auto* shown = static_cast<ElementScreen*>(object->object)->gameObject()) return *shown;
    return ReadObject<EngineObject>(lua, index)->As<engine::Node>();
}

// ---- Screens. CreateComponent(variable) shows the screen that a FairyAssetVar names.

std::shared_ptr<FairyAssetVar> ScreenAt(lua_State* lua, int index) {
    Variable& target = ReadObject<Variable>(lua, index)->getTarget();
    if (auto screen = std::dynamic_pointer_cast<FairyAssetVar>(target.shared_from_this())) return screen;
    throw std::invalid_argument("the variable is no screen");
}
int CreateComponent(lua_State* lua) {
    auto* shown = Game::WindowsMgr().ShowWindow<ElementScreen>(ScreenAt(lua, 1));
    Push(lua, VurHotfixFramework::ToValue(shown));
    return 1;
}
// HookEvent(variable, "Side/Leave", function): calls the function at each click; if it returns 0, nodes miss the click.
int HookEvent(lua_State* lua) {
    ScreenAt(lua, 1)->HookEvent(ReadName(lua, 2), ReadHandler(lua, 3));
    return 0;
}
int RemoveHookEvent(lua_State* lua) {
    ScreenAt(lua, 1)->RemoveHookEvent(luaL_checkstring(lua, 2));
    return 0;
}
int ClearHookEvent(lua_State* lua) {
    ScreenAt(lua, 1)->ClearHookEvent();
    return 0;
}
// WorldToUiPos(screen, x, y, z): returns where on the screen a point of the world is seen.
int WorldToUiPos(lua_State* lua) {
    const auto* camera = engine::Camera::ForLayer(0);
    const engine::Vec3 place{Decimal(lua, 2), Decimal(lua, 3), Decimal(lua, 4)};
    const engine::Vec3 seen = camera ? camera->WorldToScreen(place) : engine::Vec3();
    const auto local = engine::Canvas::ScreenToLocal(&NodeAt(lua, 1), {seen.x, seen.y});
    if (!local) return 0;
    lua_pushnumber(lua, static_cast<double>(local->x));
    lua_pushnumber(lua, static_cast<double>(local->y));
    return 2;
}

// ---- What scripts do with nodes

int SetActive(lua_State* lua) {
    NodeAt(lua, 1).SetActive(lua_toboolean(lua, 2));
    return 0;
}
// FindForPath(node, "Map/Party"): returns the node at this path below, or nil.
int FindForPath(lua_State* lua) {
    Push(lua, ToScripts(NodeAt(lua, 1).FindChild(luaL_checkstring(lua, 2))));
    return 1;
}
int GetChildAtEx(lua_State* lua) {
    Push(lua, ToScripts(NodeAt(lua, 1).Child(static_cast<size_t>(luaL_checkinteger(lua, 2)))));
    return 1;
}
int SetPosition(lua_State* lua) {
    NodeAt(lua, 1).SetLocalPosition({Decimal(lua, 2), Decimal(lua, 3), Decimal(lua, 4)});
    return 0;
}

// Instantiate(template, node): makes a copy of the template below the node.
int Instantiate(lua_State* lua) {
    constexpr size_t kMost = 500;
    if (MadeNodes().size() >= kMost) throw std::runtime_error("scripts have made too many things");
    const auto& asset = ReadObject<EngineObject>(lua, 1)->As<engine::TemplateAsset>();
    engine::Node* made = asset.Instantiate(&NodeAt(lua, 2));
    if (made) MadeNodes().push_back(made);
    Push(lua, ToScripts(made));
    return 1;
}
int Destroy(lua_State* lua) {
    engine::Node& node = NodeAt(lua, 1);
    if (std::ranges::count(MadeNodes(), &node, [](const auto& made) { return made.get(); })) node.Destroy();
    return 0;
}

// AddSkeletonAnimation(skeleton, node): adds an animated figure to the node and returns it, for PlayAnimation.
int AddSkeletonAnimation(lua_State* lua) {
    auto& data = ReadObject<EngineObject>(lua, 1)->As<engine::SkeletonData>();
    auto* figure = NodeAt(lua, 2).GetOrAdd<engine::Skeleton>();
    figure->data = &data;
    Push(lua, ToScripts(figure));
    return 1;
}
// PlayAnimation(figure, "run", true): plays a clip of the figure; true repeats it.
int PlayAnimation(lua_State* lua) {
    ReadObject<EngineObject>(lua, 1)->As<engine::Skeleton>().Play(luaL_checkstring(lua, 2), lua_toboolean(lua, 3));
    return 0;
}

// ---- What scripts ask about touches

int IsTouch(lua_State* lua) {
    lua_pushboolean(lua, engine::Input::PointerDown());
    return 1;
}
int GetMouseButtonDown(lua_State* lua) {
    lua_pushboolean(lua, luaL_checkinteger(lua, 1) == 0 && engine::Input::PointerDown());
    return 1;
}
int IsTouchedUI(lua_State* lua) {
    lua_pushboolean(lua, VurHotfixRunTime::TouchHelper::IsTouchedUI());
    return 1;
}
// Raycast(): returns whether the finger is over a node that scripts have made, and this node.
int Raycast(lua_State* lua) {
    constexpr float kFar = 10'000;
    const auto* camera = engine::Camera::ForLayer(0);
    const auto hits = camera ? CastRay(camera->ScreenRay(engine::Input::PointerPosition()), kFar, camera->cullingMask)
                             : std::vector<engine::RayHit>();
    const auto hit = std::ranges::find_if(hits, [](const engine::RayHit& one) {
        return std::ranges::any_of(MadeNodes(),
                                   [&](const auto& made) { return one.node == made || one.node->IsBelow(made); });
    });
    lua_pushboolean(lua, hit != hits.end());
    Push(lua, ToScripts(hit == hits.end() ? nullptr : hit->node));
    return 2;
}

// ---- Functions for variables, times and other values

// getValue(variable): returns the asset that the variable names.
int GetValue(lua_State* lua) {
    Variable& target = ReadObject<Variable>(lua, 1)->getTarget();
    auto* asset = dynamic_cast<AssetObjectVar*>(&target);
    if (!asset) throw std::invalid_argument("the variable names no asset");
    Push(lua, getValue(*asset));
    return 1;
}
int GetVector3(lua_State* lua) {
    const Vector3 value = ReadObject<Vector3Var>(lua, 1)->getValue();
    for (const float part : {value.x, value.y, value.z}) lua_pushnumber(lua, static_cast<double>(part));
    return 3;
}
// setValue(variable, x, y, z): sets the value of a Vector3Var.
int SetValue(lua_State* lua) {
    Vector3 value;
    value.x = Decimal(lua, 2);
    value.y = Decimal(lua, 3);
    value.z = Decimal(lua, 4);
    ReadObject<Vector3Var>(lua, 1)->setValue(value);
    return 0;
}
// GreenwishTime(milliseconds): returns {Year, Month, Day, Hour, Minute, Second}.
int GreenwishTime(lua_State* lua) {
    const DateTime time = TimeHelper::GreenwishTime(luaL_checkinteger(lua, 1), true);
    lua_newtable(lua);
    for (const auto& [name, part] : {std::pair{"Year", time.Year()},
                                     {"Month", time.Month()},
                                     {"Day", time.Day()},
                                     {"Hour", time.Hour()},
                                     {"Minute", time.Minute()},
                                     {"Second", time.Second()}}) {
        lua_pushinteger(lua, part);
        lua_setfield(lua, -2, name);
    }
    return 1;
}
int EnumToInt(lua_State* lua) {
    lua_pushinteger(lua, luaL_checkinteger(lua, 1));
    return 1;
}
// CreateInstance("IntVar"): makes a variable of any class that element files may hold.
int CreateInstance(lua_State* lua) {
    const std::string name = luaL_checkstring(lua, 1);
    const auto* type = Registry::Find("ElementFramework." + name.substr(name.rfind('.') + 1));
    if (!type || !type->make || !Registry::IsA(*type, typeid(Variable))) throw std::runtime_error("no class " + name);
    void* made = type->make();
    const std::shared_ptr<Object> object(static_cast<Object*>(Registry::As(made, type->type, typeid(Object))));
    Push(lua, Instance{made, type->type, object});
    return 1;
}

}  // namespace

void OpenSceneObjects(lua_State* lua) {
    constexpr luaL_Reg kAll[]{{"CreateComponent", &Safely<&CreateComponent>},
                              {"HookEvent", &Safely<&HookEvent>},
                              {"RemoveHookEvent", &Safely<&RemoveHookEvent>},
                              {"ClearHookEvent", &Safely<&ClearHookEvent>},
                              {"WorldToUiPos", &Safely<&WorldToUiPos>},
                              {"SetActive", &Safely<&SetActive>},
                              {"FindForPath", &Safely<&FindForPath>},
                              {"GetChildAtEx", &Safely<&GetChildAtEx>},
                              {"SetPosition", &Safely<&SetPosition>},
                              {"Instantiate", &Safely<&Instantiate>},
                              {"Destroy", &Safely<&Destroy>},
                              {"AddSkeletonAnimation", &Safely<&AddSkeletonAnimation>},
                              {"PlayAnimation", &Safely<&PlayAnimation>},
                              {"isTouch", &Safely<&IsTouch>},
                              {"GetMouseButtonDown", &Safely<&GetMouseButtonDown>},
                              {"IsTouchedUI", &Safely<&IsTouchedUI>},
                              {"Raycast", &Safely<&Raycast>},
                              {"getValue", &Safely<&GetValue>},
                              {"GetVector3", &Safely<&GetVector3>},
                              {"setValue", &Safely<&SetValue>},
                              {"GreenwishTime", &Safely<&GreenwishTime>},
                              {"EnumToInt", &Safely<&EnumToInt>},
                              {"CreateInstance", &Safely<&CreateInstance>},
                              {nullptr, nullptr}};
    luaL_setfuncs(lua, kAll, 0);
}

void DestroySceneObjects() {
    for (const auto& node : std::vector(MadeNodes()))
        if (node) node->Destroy();
    MadeNodes().clear();
}

}  // namespace ElementFramework::ElementHelper
