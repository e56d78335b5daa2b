#include "element/lua/Sandbox.h"

#include <gmock/gmock.h>

#include <ctime>

#include "element/lua/Lua.h"

namespace ElementFramework {

namespace {

using testing::AnyOf, testing::HasSubstr;

class Sandboxes : public testing::Test {
protected:
    // Returns what the script returns, or its error.
    std::string Say(const std::string& script) {
        try {
            sandbox.Run("test", "answer = (function() " + script + " end)()");
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        lua_getglobal(sandbox.State(), "answer");
        const char* words = lua_tostring(sandbox.State(), -1);
        const std::string answer = words ? words : "nothing";
        lua_pop(sandbox.State(), 1);
        return answer;
    }

    Sandbox sandbox{[](const std::string& name) -> std::optional<std::string> {
        if (name == "bells") return "count = (count or 0) + 1 return {sound = 'dong'}";
        if (name == "broken") return "return return";
        return std::nullopt;
    }};
};

TEST_F(Sandboxes, RunWhatScriptsNeed) {
    EXPECT_EQ(Say("return require('bells').sound .. #require('bells').sound .. count"), "dong41");
    EXPECT_EQ(Say("local t = {3, 1, 2} table.sort(t) return table.concat(t, ',')"), "1,2,3");
    EXPECT_EQ(Say("return ('a-b'):gsub('%-', '+')"), "a+b");
    EXPECT_EQ(Say("return ('  ' .. ('tea '):rep(40)):match('^%s*(.-)%s*$'):len()"), "159");
    EXPECT_EQ(Say("return ('tea, '):rep(100000):find('a, t', 1, true)"), "3");
    EXPECT_EQ(Say("local f = coroutine.wrap(function(a) local b = coroutine.yield(a + 1) return b * 2 end) "
                  "return f(1) + f(4)"),
              "10");
    EXPECT_EQ(Say("local isFine, words = pcall(error, 'no', 0) return words"), "no");
}

TEST_F(Sandboxes, SayWhereAScriptFailed) {
    EXPECT_THAT(Say("local nobody\n nobody.x = 1"), HasSubstr("test\"]:2: attempt to index a nil value"));
    EXPECT_THAT(Say("require 'broken'"), HasSubstr("unexpected symbol"));
    EXPECT_THAT(Say("require 'nothing'"), HasSubstr("no module \"nothing\""));
    EXPECT_EQ(Say("return 7"), "7") << "it goes on";
}

TEST_F(Sandboxes, HaveNoWayOut) {
    for (const char* name : {"io", "os", "debug", "package", "load", "loadfile", "dofile", "string.dump"})
        EXPECT_EQ(Say(std::string("return ") + name), "nothing") << name;
}

TEST_F(Sandboxes, RestWhenTheyAreAlwaysLate) {
    for (int time = 0; time < 3; ++time) EXPECT_THAT(Say("while true do end"), HasSubstr("too long"));
    EXPECT_THAT(Say("return 7"), HasSubstr("rest"));
}

class Hostile : public Sandboxes, public testing::WithParamInterface<const char*> {};

TEST_P(Hostile, ScriptsAreStopped) {
    const std::clock_t begin = std::clock();  // the time of this process alone, however busy the machine is
    // An error for lack of memory does not name the script.
    EXPECT_THAT(Say(GetParam()), AnyOf(HasSubstr("test"), HasSubstr("not enough memory")));
    EXPECT_LT(std::clock() - begin, 10 * CLOCKS_PER_SEC);
    EXPECT_EQ(Say("return 7"), "7");
}

INSTANTIATE_TEST_SUITE_P(
    All, Hostile,
    testing::Values(
        "while true do end",                                          //
        "while true do pcall(function() while true do end end) end",  //
        "while true do coroutine.resume(coroutine.create(function() while true do end end)) end",
        "local function grow(n) if n > 0 then for i = 1, 9 do coroutine.wrap(grow)(n - 1) end end end grow(60)",
        "while true do xpcall(function() while true do end end, function() while true do end end) end",
        "local t = {} while true do t[#t + 1] = ('x'):rep(1000) .. #t end",  //
        "return ('x'):rep(1 << 40)", "return (''):rep(1 << 60)",             //
        "return ('a'):rep(5000):find(('.-'):rep(20) .. 'b')",                //
        "setmetatable({}, {__gc = function() while true do end end})",
        "table.insert(setmetatable({}, {__len = function() return 1 << 60 end}), 1, 1)",
        // Scripts whose single instructions take long.
        "local s = ('x'):rep(1000000) while true do utf8.len(s) end",
        "local s = ('\\n'):rep(500000) while true do local t = ('%q'):format(s) end",
        "local t = {} while true do table.insert(t, 1, 1) end",
        "local s = ('x'):rep(900000) while true do local t = s == 'y' .. s:sub(2) end",
        "return ('a'):rep(900000):find('.-b')", "return ('a'):rep(900000):match(('a'):rep(400000) .. 'b')",
        "return ('a'):rep(900000):find(('a'):rep(400000) .. 'b', 1, true)", "return ('('):rep(900000):match('%b()')",
        "return table.concat(setmetatable({}, {__index = table.concat}), '', 1, 1 << 60)",
        "local function f() return f() end return f()"));

}  // namespace

}  // namespace ElementFramework
