#include "element/lua/LuaValues.h"

#include <gmock/gmock.h>

#include "element/bridge/ElementHelper.h"
#include "element/bridge/ResourceMgr.h"
#include "element/core/Model.h"
#include "element/lua/Lua.h"
#include "element/lua/Sandbox.h"
#include "engine/Node.h"
#include "protocol/SearchMap.h"

namespace ElementFramework {

namespace {

using testing::HasSubstr;

class ScriptValues : public testing::Test {
protected:
    void SetUp() override {
        ElementHelper::ClearEvent();
        RunIn(*scripts, [](lua_State* lua) { ElementHelper::Open(lua); });
    }
    std::string Run(const std::string& script) {
        try {
            scripts->Run("test", script);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return "fine";
    }
    const std::shared_ptr<Sandbox> scripts = std::make_shared<Sandbox>([](auto&) { return std::nullopt; });
};

TEST_F(ScriptValues, AMessageGoesInAndOutAsItIs) {
    const auto touch = std::make_shared<Msg::L2C_SearchMapTouch>();
    touch->RetCode = 7;
    ElementHelper::TriggerEvent(19, touch);
    EXPECT_EQ(Run("local event = ElementHelper.GetEventID(19) assert(event.data.RetCode == 7) "
                  "ElementHelper.TriggerEvent(20, event.data)"),
              "fine");
    EXPECT_EQ(ElementHelper::GetEventID(20)->data, touch);
}

TEST_F(ScriptValues, NothingElsePassesForAMessage) {
    const std::vector<int> numbers{1, 2};
    RunIn(*scripts, [&](lua_State* lua) {
        const auto copy = std::make_shared<std::vector<int>>(numbers);
        Push(lua, Value(Instance{copy.get(), &typeid(*copy), copy}));
        lua_setglobal(lua, "numbers");
    });
    EXPECT_EQ(Run("ElementHelper.TriggerEvent(1, numbers) ElementHelper.TriggerEvent(1, {message = numbers})"), "fine");
    for (int time = 0; time < 2; ++time) EXPECT_FALSE(ElementHelper::GetEventID(1)->data);
}

TEST_F(ScriptValues, AListThatHoldsItselfManyTimesIsRefused) {
    EXPECT_THAT(Run("local t = {} for i = 1, 45 do t = {t, t} end ElementHelper.TriggerEvent(1, t)"),
                HasSubstr("the list is too long"));
}

TEST_F(ScriptValues, ScriptsGetNothingOfPaymentAccountsSettingsChatAndTheConsole) {
    for (const std::string room :
         {"GM", "Recharge", "Setting", "Chat", "Login", "CreateRole", "Connection", "Coupon"}) {
        const auto call = [&](const std::string& what) { return "ElementHelper." + what + "('" + room; };
        EXPECT_THAT(Run(call("ShowWindow") + "Wnd')"), HasSubstr("open no")) << room;
        EXPECT_THAT(Run(call("HotFixAssembly_Static_Invoke") + "Controller', 'Send', {1})"), HasSubstr("call no"))
            << room;
        EXPECT_THAT(Run(call("CreateInstance") + "Wnd')"), HasSubstr("no class")) << room;
        EXPECT_EQ(Run("assert(not " + call("GetController") + "Controller'))"), "fine") << room;
    }
    EXPECT_THAT(Run("ElementHelper.ChangeState(3)"), HasSubstr("no way"));
}

TEST_F(ScriptValues, WhatIsGoneIsAnErrorOfTheScript) {
    engine::Node* node = engine::Node::Create("Map");
    engine::Node::Create("Party", engine::Node::Create("Side", node));
    RunIn(*scripts, [&](lua_State* lua) {
        Push(lua, ToScripts(node));
        lua_setglobal(lua, "map");
    });
    EXPECT_EQ(Run("party = ElementHelper.FindForPath(map, 'Side/Party') assert(party) "
                  "assert(not ElementHelper.FindForPath(map, 'Party')) ElementHelper.SetActive(party, false)"),
              "fine");
    EXPECT_FALSE(node->Find("Party")->ActiveSelf());
    node->Destroy();
    EXPECT_THAT(Run("ElementHelper.SetActive(party, true)"), HasSubstr("the object is gone"));
    EXPECT_THAT(Run("ElementHelper.SetActive(nil, true)"), HasSubstr("missing"));
}

TEST_F(ScriptValues, VariablesAreReadAndWritten) {
    EXPECT_EQ(
        Run("local place = ElementHelper.CreateInstance('Vector3Var') ElementHelper.setValue(place, 1, 2, 3) "
            "local x, y, z = ElementHelper.GetVector3(place) assert(x + y * 10 + z * 100 == 321) "
            "local count = ElementHelper.CreateInstance('IntVar') count:setValue(7) assert(count:getValue() == 7) "
            "assert(ElementHelper.GreenwishTime(86400000).Day == 2)"),
        "fine");
    EXPECT_EQ(Run("assert(ElementHelper.getValue(ElementHelper.CreateInstance('GameObjectVar')) == nil)"), "fine");
    EXPECT_THAT(Run("ElementHelper.getValue(ElementHelper.CreateInstance('TextAssetVar'))"), HasSubstr("出错"));
}

TEST_F(ScriptValues, WhatScriptsHandOverHasAnEnd) {
    const auto host = std::make_shared<Entity>();
    RunIn(*scripts, [&](lua_State* lua) {
        Push(lua, ToValue(host));
        lua_setglobal(lua, "host");
    });
    EXPECT_THAT(Run("host:AttachElement(2, {print})"), HasSubstr("no variable"));
    EXPECT_THAT(Run("host:SetUserData(" + std::to_string(Model::Key) + ", host)"), HasSubstr("cannot keep"));
    EXPECT_THAT(Run("ElementHelper.ShowTips(('<b>'):rep(100000))"), HasSubstr("nobody can read"));
    EXPECT_THAT(Run("local text = ('x'):rep(500000) for key = 1, 1000 do host:SetUserData(key, text) end"),
                HasSubstr("keep too much"));
    host->OnDestroy();
    EXPECT_EQ(Run("host:SetUserData(1, ('x'):rep(500000))"), "fine") << "there is room again";

    // Builds a long chain of variables: freeing it must not overflow the stack.
    Run("for link = 1, 300000 do local new = ElementHelper.CreateInstance('objectVar') new:setValue(chain) chain = new "
        "end");
}

}  // namespace

}  // namespace ElementFramework
