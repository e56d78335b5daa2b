#include "element/lua/LuaValues.h"

#include <gmock/gmock.h>

#include <lua.hpp>

#include "element/bridge/ElementHelper.h"
#include "element/lua/Sandbox.h"
#include "protocol/SearchMap.h"

namespace ElementFramework {

namespace {

using testing::HasSubstr;

class ScriptValues : public testing::Test {
protected:
    void SetUp() override {
        ElementHelper::ClearEvent();
        Within(*scripts, [](lua_State* lua) { ElementHelper::Open(lua); });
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
    Within(*scripts, [&](lua_State* lua) {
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

TEST_F(ScriptValues, ScriptsReachNoWindowButTheirOwn) {
    for (const char* name : {"GMWnd", "RechargeWnd", "SettingWnd", "ChatWnd", "LoginWnd"})
        EXPECT_THAT(Run(std::string("ElementHelper.ShowWindow('") + name + "')"), HasSubstr("open no")) << name;
    EXPECT_THAT(Run("ElementHelper.ChangeState(3)"), HasSubstr("no way"));
    EXPECT_EQ(Run("assert(not ElementHelper.GetController('RechargeController'))"), "fine");
}

}  // namespace

}  // namespace ElementFramework
