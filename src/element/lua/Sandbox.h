#pragma once
#include "standard.h"

struct lua_State;

namespace ElementFramework {

// Runs scripts that came from outside. They can calculate, keep tables and call the functions they are given. They have
// no files and no compiled chunks, and limits for memory and time. One deadline holds for a call with all its
// coroutines: a script that catches the error after it gets the next one.
class Sandbox final : public std::enable_shared_from_this<Sandbox> {
public:
    using Modules = std::function<std::optional<std::string>(const std::string& name)>;  // what `require` finds
    explicit Sandbox(Modules modules);
    ~Sandbox();
    Sandbox(const Sandbox&) = delete;

    lua_State* State() const { return mLua.get(); }
    static Sandbox& Of(lua_State* lua);
    // Runs a chunk, named in its errors. Throws std::runtime_error with the script's own words and where it was.
    void Run(const std::string& name, std::string_view text);
    // Calls the function that lies on the stack with its arguments, and leaves its results there.
    void Call(int arguments, int results);
    void CollectGarbage();   // one small step of the collection
    void CheckTime() const;  // throws when a call under way has taken too long

private:
    friend struct Library;
    static void* Allocate(void* sandbox, void* block, size_t before, size_t size);
    bool IsLate() const { return Worked() > mDeadline; }
    static std::chrono::nanoseconds Worked();
    void CountLate();

    struct Close {
        void operator()(lua_State* lua) const;
    };
    const Modules mModules;
    size_t mMemory = 0;
    int mDepth = 0;  // calls within calls
    int mLate = 0;   // calls that were stopped
    std::chrono::nanoseconds mDeadline{}, mLateSince{};
    std::unique_ptr<lua_State, Close> mLua;
};

}  // namespace ElementFramework
