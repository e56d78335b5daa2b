#pragma once
#include "framework/ControllerBase.h"
#include "framework/Game.h"
#include "framework/net/AnswerWait.h"
#include "startup/basics/Spans.h"
#include "startup/basics/TimeHelper.h"

struct ModuleBase;

namespace VurHotfixRunTime {

// Keeps the server's clock, set by its answers and carried on by the local clock; runs what is due at its hours.
// Asking for the time also keeps the connection alive; a server that leaves two questions unanswered counts as lost.
//
// This clock, and every moment that the server sends, counts the milliseconds of the players' wall time (UTC+8): hours
// and dates are read from it as they stand. The few fields that are true UTC say so; FromUtc puts them on this clock.
class HeartBeatController final : public ControllerBase {
public:
    using Action = std::function<void()>;

    // Return the server's time since 1970, in milliseconds or seconds.
    static int64_t MSecond() { return Game::Get<HeartBeatController>().mServerTime; }
    static int64_t Second() { return MSecond() / 1000; }

    static DateTime Date(int64_t serverTime) { return TimeHelper::GreenwishTime(serverTime, true); }
    static int64_t FromUtc(int64_t utc) { return utc + 8 * kHour; }

    // Runs the action whenever a full hour begins at which the module refreshes.
    void AddHandle(int moduleId, Action action);
    // Runs the action once, at this time in milliseconds; never when that time has already passed.
    void AddHandle(int64_t serverTime, Action action);

    void ReqGameServerTimeClock();
    // Asks for the time between two beats, without moving the next beat. Returns false when nothing could be sent.
    bool RequestTime();
    void ReqLoginServerTimeClock();
    void ResetGameTime(int64_t serverTime);

    void Update(float deltaTime) override;
    void Reset() override;

    bool DebugStopHeart = false;

private:
    struct Replies;
    void Beat();
    void AwaitNextHour();
    void RunHourActions();
    void RunTimeActions();

    std::vector<std::pair<const ModuleBase*, Action>> SystemRegain;
    std::multimap<int64_t, Action> SystemRegain2;

    int64_t Delta_T = 0;  // local clock minus server clock, in milliseconds
    int64_t mServerTime = 0;
    int mUnanswered = 0;  // beats since the last answer
    AnswerWait mSilence;  // measures the time since the last beat or its answer
    bool mIsSet = false;  // true once an answer has set the clock
    // The full hour that begins next, and its time; -1 while unknown.
    int NextUpdateHour = -1;
    int64_t NextUpdateTime = -1;
};

}  // namespace VurHotfixRunTime
