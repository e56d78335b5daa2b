#include "clock/HeartBeatController.h"

#include "engine/Log.h"
#include "engine/Time.h"
#include "framework/OnCommand.h"
#include "framework/SendCommand.h"
#include "protocol/HeartBeatCommands.h"
#include "startup/Logger.h"
#include "startup/TimeHelper.h"
#include "tables/catalogue/Tasks.h"

namespace VurHotfixRunTime {

namespace {
constexpr float kBeat = 15;  // seconds
constexpr int64_t kHour = 3'600'000, kReplyLag = 1000;
}  // namespace

struct HeartBeatController::Replies {
    static inline const OnCommand<&HeartBeatController::OnRspGameServerTimeClock> sTimeClock;
};

void HeartBeatController::ReqGameServerTimeClock() {
    if (!DebugStopHeart) SendCommand<C2L_ReqGameServerTimeClock>();
}

void HeartBeatController::ReqLoginServerTimeClock() { SendCommand<C2L_ReqLoginServerTimeClock>(); }

void HeartBeatController::OnRspGameServerTimeClock(const L2C_RspGameServerTimeClock& reply) {
    ResetGameTime(reply.Data->ServerTime - kReplyLag);
    mTimer = 0;
}

void HeartBeatController::ResetGameTime(int64_t serverTime) {
    Delta_T = TimeHelper::Now() - serverTime;
    mServerTime = serverTime;
    if (NextUpdateHour < 0) {
        const int64_t hour = serverTime / kHour + 1;
        NextUpdateTime = hour * kHour;
        NextUpdateHour = static_cast<int>(hour % 24);
    }
    if (NextTransferTime < 0 && !SystemRegain2.empty()) NextTransferTime = SystemRegain2.begin()->first;
}

void HeartBeatController::Update(float) {
    if (!IsInited()) return;
    mServerTime = TimeHelper::Now() - Delta_T;
    mTimer += engine::Time::UnscaledDelta();
    if (mTimer >= kBeat) {
        mTimer -= kBeat;
        ReqGameServerTimeClock();
    }
    if (NextUpdateTime >= 1 && mServerTime >= NextUpdateTime) RunHourActions();
    if (NextTransferTime >= 1 && mServerTime >= NextTransferTime) RunTimeActions();
}

void HeartBeatController::RunHourActions() {
    const int hour = std::exchange(NextUpdateHour, -1);
    NextUpdateTime = -1;
    const auto actions = SystemRegain;
    for (const auto& [module, action] : actions)
        if (action && std::ranges::count(module->refresh.Times, hour)) engine::Guarded("refresh hour", action);
}

void HeartBeatController::RunTimeActions() {
    const auto due = SystemRegain2.extract(std::exchange(NextTransferTime, -1));
    if (due && due.mapped()) due.mapped()();
}

void HeartBeatController::AddHandle(int moduleId, Action action) {
    const ModuleBase* module = ModuleBaseManager::instance().Find(moduleId);
    if (!module) return Logger::LogErrorFormat("ModuleBaseManager can not find Id:{0}", moduleId);
    SystemRegain.Add(module, std::move(action));
}

void HeartBeatController::AddHandle(int64_t serverTime, Action action) {
    SystemRegain2[serverTime] = std::move(action);
}

// The clock itself goes on from where it stands.
void HeartBeatController::Reset() {
    ControllerBase::Reset();
    mTimer = 0;
    NextUpdateHour = -1;
    NextUpdateTime = -1;
    SystemRegain.Clear();
    SystemRegain2.clear();
}

}  // namespace VurHotfixRunTime
