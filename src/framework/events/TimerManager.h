#pragma once
#include "framework/events/Delegate.h"
#include "framework/objects/GameModule.h"

namespace VurHotfixFramework {

// Calls a function once after a delay in seconds of game time, which follows the time scale:
//
//   Game::TimerMgr().AddTimer(0.4f, [this] { ScrollToEnd(); });
//
// Not in use: the game's timers are TimerSpawnHelp (startup/basics/TimeManager.h), which end with their owner.
class TimerManager final : public GameModuleBase {
public:
    using Handle = Delegate<>;

    void AddTimer(float delay, Handle handle);
    // Cancels every waiting call of this handle with this delay: RemoveTimer(0.4f, {this, &MailWnd::ScrollToEnd}).
    void RemoveTimer(float delay, const Handle& handle);

    void Update(float deltaTime) override;
    void Shutdown() override;

private:
    struct TimerItem {
        float delay;
        Handle handle;
        float time = 0;
    };
    std::vector<TimerItem> mTimerList;
    std::vector<TimerItem> mDue;  // the timers that are due in this update; the last one is called first
};

}  // namespace VurHotfixFramework
