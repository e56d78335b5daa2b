#include "element/lua/Sandbox.h"

#include <cmath>

#include "element/lua/Lua.h"
#include "engine/Log.h"
#include "startup/log/Logger.h"

namespace ElementFramework {

using namespace std::chrono_literals;

namespace {

constexpr size_t kMostMemory = 64 * 1024 * 1024;
constexpr size_t kMostText = 1024 * 1024;  // bytes: a single step with a longer text would take too long
constexpr auto kPatience = 500ms;          // a call that takes longer is stopped
constexpr int kStep = 1000;                // instructions between two checks of the time

// A check that runs before a function of Lua's own library.
struct Guard {
    const char *table, *name;
    lua_CFunction guard;
    bool isAnchored = false;  // a pattern that begins with ^ is tried at one place only
};

}  // namespace

// The functions that scripts find in place of Lua's own, where Lua's own could run without end.
struct Library {
    static void CheckTime(lua_State* lua) {
        if (Sandbox::Of(lua).IsLate()) luaL_error(lua, "the script takes too long");
    }
    static void Hook(lua_State* lua, lua_Debug*) { CheckTime(lua); }

    // Calls the function that is kept in the closure, with all arguments as they are.
    static int CallOriginal(lua_State* lua, lua_KFunction after) {
        lua_pushvalue(lua, lua_upvalueindex(1));
        lua_insert(lua, 1);
        lua_callk(lua, lua_gettop(lua) - 1, LUA_MULTRET, 0, after);
        return after(lua, LUA_OK, 0);
    }
    static int Done(lua_State* lua, int, lua_KContext) { return lua_gettop(lua); }
    static int InTime(lua_State* lua, int, lua_KContext) {
        CheckTime(lua);
        return lua_gettop(lua);
    }

    // Checks the time before and after functions that catch errors, run coroutines, or take long for one instruction.
    static int Timed(lua_State* lua) {
        CheckTime(lua);
        return CallOriginal(lua, &InTime);
    }
    // Refuses tables with a metatable, which could invent a length and entries, and tables that are too long.
    static int OfPlainTable(lua_State* lua) {
        constexpr lua_Unsigned kMost = 200'000;
        luaL_checktype(lua, 1, LUA_TTABLE);
        if (lua_getmetatable(lua, 1)) luaL_error(lua, "a plain table is needed");
        if (lua_rawlen(lua, 1) > kMost) luaL_error(lua, "the table is too long");
        return CallOriginal(lua, &Done);
    }
    // Refuses patterns that are slow on long texts: each repetition in a pattern multiplies the ways to match.
    static int Matching(lua_State* lua) {
        constexpr double kMostSteps = 1e8;
        size_t length = 0, size = 0;
        luaL_checklstring(lua, 1, &length);
        const char* pattern = luaL_checklstring(lua, 2, &size);
        int ways = lua_toboolean(lua, lua_upvalueindex(2)) && size > 0 && *pattern == '^' ? 0 : 1;
        for (size_t at = 0; at < size; ++at) {
            if (pattern[at] == '%')
                ways += ++at < size && pattern[at] == 'b';  // %b repeats; any other % stands for one sign or class
            else
                ways += std::strchr("*+-?", pattern[at]) && pattern[at];
        }
        if (std::pow(length + 1, ways) * static_cast<double>(size + 1) > kMostSteps)
            luaL_error(lua, "the text is too long for such a pattern");
        return CallOriginal(lua, &Done);
    }
    // Checks string.find, which can also look for a plain text instead of a pattern.
    static int Finding(lua_State* lua) {
        constexpr size_t kMostSteps = 1'000'000'000;
        if (!lua_toboolean(lua, 4)) return Matching(lua);
        size_t length = 0, size = 0;
        luaL_checklstring(lua, 1, &length);
        luaL_checklstring(lua, 2, &size);
        if (length * size > kMostSteps) luaL_error(lua, "the text is too long for such a word");
        return CallOriginal(lua, &Done);
    }
    static int Repeat(lua_State* lua) {
        size_t length = 0;
        luaL_checklstring(lua, 1, &length);
        const size_t each = length + lua_rawlen(lua, 3) + 1;
        const lua_Integer count = luaL_checkinteger(lua, 2);
        if (count > 0 && static_cast<size_t>(count) > kMostText / each) luaL_error(lua, "the text gets too long");
        return CallOriginal(lua, &Done);
    }
    // Refuses metatables with __gc: a function that runs while memory is freed cannot be stopped.
    static int SetMetatable(lua_State* lua) {
        if (lua_istable(lua, 2)) {
            lua_pushliteral(lua, "__gc");
            if (lua_rawget(lua, 2) != LUA_TNIL) luaL_error(lua, "no __gc here");
            lua_pop(lua, 1);
        }
        return CallOriginal(lua, &Done);
    }

    static int Print(lua_State* lua) {
        std::string line;
        for (int argument = 1; argument <= lua_gettop(lua); ++argument) {
            line += (argument > 1 ? "\t" : "") + std::string(luaL_tolstring(lua, argument, nullptr));
            lua_pop(lua, 1);
        }
        Logger::Log("script: " + line);
        return 0;
    }

    // Runs a module at its first use, keeps what it returns, and returns that from then on.
    static int Require(lua_State* lua) {
        const char* name = luaL_checkstring(lua, 1);
        lua_settop(lua, 1);
        luaL_getsubtable(lua, LUA_REGISTRYINDEX, LUA_LOADED_TABLE);
        if (lua_getfield(lua, 2, name) != LUA_TNIL) return 1;
        if (!Load(lua, name)) return lua_error(lua);
        lua_pushvalue(lua, 1);
        lua_call(lua, 1, 1);
        if (lua_isnil(lua, -1)) lua_pushboolean(lua, true);
        lua_pushvalue(lua, -1);
        lua_setfield(lua, 2, name);
        return 1;
    }
    // Compiles a module and pushes it as a function; on failure pushes the error and returns false.
    static bool Load(lua_State* lua, const char* name) {
        std::optional<std::string> text;
        engine::RunGuarded(name, [&] { text = Sandbox::Of(lua).mModules(name); });
        if (!text) lua_pushfstring(lua, "no module \"%s\"", name);
        return text && luaL_loadbufferx(lua, text->data(), text->size(), name, "t") == LUA_OK;
    }

    // Adds the call stack to an error. Runs nothing of the script, whose time may be over.
    static int Trace(lua_State* lua) {
        luaL_traceback(lua, lua, lua_isstring(lua, 1) ? lua_tostring(lua, 1) : luaL_typename(lua, 1), 1);
        return 1;
    }

    // ---- Lua's functions that scripts get with a check before them, and those that scripts do not get

    static constexpr Guard kGuards[]{
        {"_G", "pcall", &Timed},
        {"_G", "setmetatable", &SetMetatable},
        {"coroutine", "resume", &Timed},
        {"table", "concat", &OfPlainTable},
        {"table", "insert", &OfPlainTable},
        {"table", "remove", &OfPlainTable},
        {"table", "sort", &OfPlainTable},
        {"table", "unpack", &OfPlainTable},
        {"string", "find", &Finding, true},
        {"string", "match", &Matching, true},
        {"string", "gmatch", &Matching},
        {"string", "gsub", &Matching, true},
        {"string", "rep", &Repeat},
    };
    static constexpr std::pair<const char*, const char*> kMissing[]{
        {"_G", "dofile"},       {"_G", "loadfile"}, {"_G", "load"},        {"_G", "collectgarbage"},
        {"_G", "warn"},         {"string", "dump"}, {"string", "pack"},    {"string", "unpack"},
        {"string", "packsize"}, {"table", "move"},  {"coroutine", "wrap"}, {"coroutine", "close"},
    };
    static constexpr const char* kOwn = R"(
        local create, resume = coroutine.create, coroutine.resume
        local function pass(isFine, ...)
            if not isFine then error((...), 0) end
            return ...
        end
        local function handle(handler, isFine, ...)
            if isFine then return true, ... end
            return false, handler(...)
        end
        function xpcall(f, handler, ...) return handle(handler, pcall(f, ...)) end
        function coroutine.wrap(f)
            local thread = create(f)
            return function(...) return pass(resume(thread, ...)) end
        end
        getmetatable("").__metatable = false
    )";

    // Makes every function of a table check the time first.
    static void WatchAll(lua_State* lua, const char* table) {
        lua_getglobal(lua, table);
        for (lua_pushnil(lua); lua_next(lua, -2);) {
            if (!lua_iscfunction(lua, -1)) {
                lua_pop(lua, 1);
                continue;
            }
            lua_pushvalue(lua, -2);
            lua_insert(lua, -2);
            lua_pushcclosure(lua, &Timed, 1);
            lua_settable(lua, -4);  // allowed while lua_next walks the table: the entry exists
        }
        lua_pop(lua, 1);
    }

    static int Open(lua_State* lua) {
        constexpr luaL_Reg kLibraries[]{{LUA_GNAME, luaopen_base},       {LUA_COLIBNAME, luaopen_coroutine},
                                        {LUA_TABLIBNAME, luaopen_table}, {LUA_STRLIBNAME, luaopen_string},
                                        {LUA_MATHLIBNAME, luaopen_math}, {LUA_UTF8LIBNAME, luaopen_utf8}};
        for (const auto& [name, open] : kLibraries) {
            luaL_requiref(lua, name, open, 1);
            lua_pop(lua, 1);
        }
        for (const auto& [table, name] : kMissing) {
            lua_getglobal(lua, table);
            lua_pushnil(lua);
            lua_setfield(lua, -2, name);
            lua_pop(lua, 1);
        }
        for (const Guard& one : kGuards) {
            lua_getglobal(lua, one.table);
            lua_getfield(lua, -1, one.name);
            lua_pushboolean(lua, one.isAnchored);
            lua_pushcclosure(lua, one.guard, 2);
            lua_setfield(lua, -2, one.name);
            lua_pop(lua, 1);
        }
        for (const char* table : {LUA_TABLIBNAME, LUA_STRLIBNAME, LUA_UTF8LIBNAME}) WatchAll(lua, table);
        lua_register(lua, "print", &Print);
        lua_register(lua, "require", &Require);
        if (luaL_dostring(lua, kOwn) != LUA_OK) return lua_error(lua);
        return 0;
    }
};

// ---- Sandbox

Sandbox& Sandbox::Of(lua_State* lua) { return **static_cast<Sandbox**>(lua_getextraspace(lua)); }

void Sandbox::Close::operator()(lua_State* lua) const { lua_close(lua); }

void* Sandbox::Allocate(void* sandbox, void* block, size_t before, size_t size) {
    auto& me = *static_cast<Sandbox*>(sandbox);
    if (!block) {  // for a new block, `before` names a kind of object
        if (before == LUA_TSTRING && size > kMostText) return nullptr;
        before = 0;
    }
    if (size > before && me.mMemory + size - before > kMostMemory) return nullptr;
    void* moved = size ? std::realloc(block, size) : (std::free(block), nullptr);
    if (size && !moved) return nullptr;
    me.mMemory += size - before;
    return moved;
}

Sandbox::Sandbox(Modules modules) : mModules(std::move(modules)), mLua(lua_newstate(&Allocate, this)) {
    if (!mLua) throw std::bad_alloc();
    *static_cast<Sandbox**>(lua_getextraspace(mLua.get())) = this;
    lua_sethook(mLua.get(), &Library::Hook, LUA_MASKCOUNT, kStep);
    lua_pushcfunction(mLua.get(), &Library::Open);
    Call(0, 0);
}

Sandbox::~Sandbox() = default;

void Sandbox::Run(const std::string& name, std::string_view text) {
    lua_State* lua = State();
    if (luaL_loadbufferx(lua, text.data(), text.size(), name.c_str(), "t") != LUA_OK) {
        const std::string error = lua_tostring(lua, -1);
        lua_pop(lua, 1);
        throw std::runtime_error(error);
    }
    Call(0, 0);
}

// Counts calls that took too long. After kMostLate of them within a minute, no script is called any more.
void Sandbox::CountLate() {
    const auto now = WorkTime();
    if (now - mLateSince > 1min) mLate = 0;
    if (mLate++ == 0) mLateSince = now;
}

// Returns the processor's time for this thread: a machine that is busy elsewhere makes no script late.
std::chrono::nanoseconds Sandbox::WorkTime() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

void Sandbox::Call(int arguments, int results) {
    constexpr int kMostLate = 3;  // late calls within a minute of work, after which scripts are not called any more
    lua_State* lua = State();
    if (mLate >= kMostLate) {
        lua_pop(lua, arguments + 1);
        throw std::runtime_error("the scripts took too long, and rest");
    }
    if (mDepth == 0) mDeadline = WorkTime() + kPatience;
    const int function = lua_gettop(lua) - arguments;
    lua_pushcfunction(lua, &Library::Trace);
    lua_insert(lua, function);
    ++mDepth;
    const int state = lua_pcall(lua, arguments, results, function);
    --mDepth;
    lua_remove(lua, function);
    if (mDepth == 0 && IsLate()) CountLate();
    if (state == LUA_OK) return;
    const char* words = lua_tostring(lua, -1);
    const std::string error = words ? words : "the script has failed";
    lua_pop(lua, 1);
    throw std::runtime_error(error);
}

void Sandbox::CheckTime() const {
    if (IsLate()) throw std::runtime_error("the script takes too long");
}

void Sandbox::CollectGarbage() { lua_gc(State(), LUA_GCSTEP, 0); }

}  // namespace ElementFramework
