#include "clock/HeartBeatController.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/commands/SendCommand.h"
#include "framework/net/NetworkManager.h"
#include "protocol/HeartBeatCommands.h"
#include "startup/basics/Spans.h"
#include "startup/basics/TimeHelper.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Tasks.h"

namespace VurHotfixRunTime {

namespace {
constexpr float kBeat = 15;   // seconds between two questions for the time
constexpr int kPatience = 2;  // beats that a server may leave unanswered
constexpr int64_t kReplyLag = 1000;

const Provides sRequestTime(Requests::RequestTime, [] { return Game::Get<HeartBeatController>().RequestTime(); });
}  // namespace

struct HeartBeatController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspGameServerTimeClock>{[](HeartBeatController& me, const auto& reply) {
            me.ResetGameTime(reply.ServerTime - kReplyLag);
            if (me.mUnanswered) me.mSilence = {};
            me.mUnanswered = 0;
        }},
    };
};

void HeartBeatController::ReqGameServerTimeClock() {
    mSilence = {};
    if (DebugStopHeart) return;
    mUnanswered = RequestTime() ? mUnanswered + 1 : 0;
}

bool HeartBeatController::RequestTime() {
    if (DebugStopHeart) return false;
    const bool isSent = SendCommand<C2L_ReqGameServerTimeClock>();
    Requests::MarkTimeRequest();
    return isSent;
}

// Asks for the time; disconnects a silent server, whose connection would look open for minutes.
void HeartBeatController::Beat() {
    ReqGameServerTimeClock();
    if (mUnanswered <= kPatience) return;
    mUnanswered = 0;
    Logger::LogWarning("The game server answers no more");
    constexpr int server = static_cast<int>(EServerType::Game);
    Game::NetworkMgr().DisconnectServer(server);
    Game::EventMgr().Fire(ServiceDisConnectEventArgs{server});
}

void HeartBeatController::ReqLoginServerTimeClock() { SendCommand<C2L_ReqLoginServerTimeClock>(); }

void HeartBeatController::ResetGameTime(int64_t serverTime) {
    Delta_T = TimeHelper::Now() - serverTime;
    mServerTime = serverTime;
    mIsSet = true;
    const bool wasAhead = NextUpdateTime > serverTime + 2 * kHour;
    if (NextUpdateHour < 0 || wasAhead) AwaitNextHour();
}

void HeartBeatController::AwaitNextHour() {
    const int64_t hour = mServerTime / kHour + 1;
    NextUpdateTime = hour * kHour;
    NextUpdateHour = static_cast<int>(hour % 24);
}

void HeartBeatController::Update(float) {
    if (!IsInited()) return;
    mServerTime = TimeHelper::Now() - Delta_T;
    mSilence.Update();
    const bool wasAway = engine::Time::UnscaledDelta() >= kBeat;
    if (wasAway) mUnanswered = 0;  // forgets unanswered beats after a long pause: the line may still be alive
    if (wasAway || mSilence.Seconds() >= kBeat) Beat();
    if (mIsSet && NextUpdateHour < 0) AwaitNextHour();  // Reset has forgotten the next hour
    if (NextUpdateTime >= 1 && mServerTime >= NextUpdateTime) RunHourActions();
    if (mIsSet) RunTimeActions();
}

// Runs the actions of the new hour, and of those that a sleeping phone missed.
void HeartBeatController::RunHourActions() {
    const int first = NextUpdateHour;
    const int64_t passed = (mServerTime - NextUpdateTime) / kHour;
    AwaitNextHour();
    const auto hasPassed = [&](int hour) { return (hour - first + 24) % 24 <= passed; };
    const auto actions = SystemRegain;
    for (const auto& [module, action] : actions)
        if (action && std::ranges::any_of(module->refresh.Times, hasPassed)) engine::RunGuarded("refresh hour", action);
}

// Runs all actions that are due, the earliest first; also those that a sleeping phone missed.
void HeartBeatController::RunTimeActions() {
    while (!SystemRegain2.empty() && SystemRegain2.begin()->first <= mServerTime) {
        const auto due = SystemRegain2.extract(SystemRegain2.begin());
        if (due.mapped()) engine::RunGuarded("time of the server", due.mapped());
    }
}

void HeartBeatController::AddHandle(int moduleId, Action action) {
    const ModuleBase* module = ModuleBaseManager::instance().Find(moduleId);
    if (!module) return Logger::LogErrorFormat("ModuleBaseManager can not find Id:{0}", moduleId);
    SystemRegain.emplace_back(module, std::move(action));
}

void HeartBeatController::AddHandle(int64_t serverTime, Action action) {
    if (serverTime > mServerTime) SystemRegain2.emplace(serverTime, std::move(action));
}

// Forgets all hours and actions; the clock itself goes on.
void HeartBeatController::Reset() {
    ControllerBase::Reset();
    mSilence = {};
    mUnanswered = 0;
    NextUpdateHour = -1;
    NextUpdateTime = -1;
    SystemRegain.clear();
    SystemRegain2.clear();
}

}  // namespace VurHotfixRunTime
