#pragma once
#include "framework/ControllerBase.h"
#include "framework/Game.h"
#include "startup/Dictionary.h"

struct ModuleBase;

namespace VurHotfixRunTime {

struct L2C_RspGameServerTimeClock;

// The server's clock, set by its answers and carried on by the local one; and what is to be done at its hours.
// Asking for the time also keeps the connection alive.
class HeartBeatController final : public ControllerBase {
public:
    using Action = std::function<void()>;

    // Server time since 1970.
    static int64_t MSecond() { return Game::Get<HeartBeatController>().mServerTime; }
    static int64_t Second() { return MSecond() / 1000; }

    // Each time a full hour begins at which the module refreshes. The first action of a module stays.
    void AddHandle(int moduleId, Action action);
    // Once at this time in milliseconds; the last action for a time counts.
    void AddHandle(int64_t serverTime, Action action);

    void ReqGameServerTimeClock();
    void ReqLoginServerTimeClock();
    void ResetGameTime(int64_t serverTime);

    void Update(float deltaTime) override;
    void Reset() override;

    bool DebugStopHeart = false;

private:
    void OnRspGameServerTimeClock(const L2C_RspGameServerTimeClock& reply);
    struct Replies;
    void RunHourActions();
    void RunTimeActions();

    Dictionary<const ModuleBase*, Action> SystemRegain;
    std::map<int64_t, Action> SystemRegain2;

    int64_t Delta_T = 0;  // local clock less server clock
    int64_t mServerTime = 0;
    float mTimer = 0;  // real seconds since the last request or answer
    // The full hour that begins next and the time armed next; -1 until an answer arms them.
    int NextUpdateHour = -1;
    int64_t NextUpdateTime = -1;
    int64_t NextTransferTime = -1;
};

}  // namespace VurHotfixRunTime
