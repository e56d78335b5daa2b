#pragma once
#include "standard.h"

struct lua_State;

namespace ElementFramework {

// Runs scripts that came from outside. They can calculate, keep tables and call the functions they are given. They have
// no files and no compiled chunks, and limits for memory and time. One deadline holds for a call and all its
// coroutines: a script that catches the error of being late gets it again.
class Sandbox final : public std::enable_shared_from_this<Sandbox> {
public:
    using Modules = std::function<std::optional<std::string>(const std::string& name)>;  // finds a module's text
    explicit Sandbox(Modules modules);
    ~Sandbox();
    Sandbox(const Sandbox&) = delete;

    lua_State* State() const { return mLua.get(); }
    static Sandbox& Of(lua_State* lua);
    // Runs a script's text; errors name it by `name`. Throws std::runtime_error with the script's error and its place.
    void Run(const std::string& name, std::string_view text);
    // Calls the function that lies on the stack with its arguments, and leaves its results there.
    void Call(int arguments, int results);
    void CollectGarbage();   // runs one small step of the garbage collection
    void CheckTime() const;  // throws when the running call has taken too long

private:
    friend struct Library;
    static void* Allocate(void* sandbox, void* block, size_t before, size_t size);
    bool IsLate() const { return WorkTime() > mDeadline; }
    static std::chrono::nanoseconds WorkTime();
    void CountLate();

    struct Close {
        void operator()(lua_State* lua) const;
    };
    const Modules mModules;
    size_t mMemory = 0;
    int mDepth = 0;  // depth of calls within calls
    int mLate = 0;   // calls that were stopped
    std::chrono::nanoseconds mDeadline{}, mLateSince{};
    std::unique_ptr<lua_State, Close> mLua;
};

}  // namespace ElementFramework
