#include "features/events/activities/ExchangeController.h"

#include "clock/HeartBeatController.h"
#include "features/events/list/ListedActivity.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/ActDropExchangeCommands.h"
#include "protocol/ActScoreExchangeCommands.h"
#include "protocol/BagCommands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Recharge.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_ActDropExchangeInfoCommand, &BootyExchangeController::ReqInfo> sDropsAtLogin{53};
const AtLogin<L2C_ActScoreExchangeInfoCommand, &PointExchangeController::ReqInfo> sPointsAtLogin{54};

template <class Controller>
const Activity& ActivityOf() {
    return Game::Get<Controller>().GetActivity();
}
const ListedActivity sDropsListed{"Button_exchange", "BootyExchangeWnd", &ActivityOf<BootyExchangeController>};
const ListedActivity sPointsListed{"Button_RechargePoint", "PointExchangeWnd", &ActivityOf<PointExchangeController>};

}  // namespace

ExchangeController::ExchangeController(const char* window)
    : mActivity({.ask = [this] { Renew(); }, .windows = {window}}) {}

void ExchangeController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
}

void ExchangeController::Set(bool isOpen, int64_t begin, int64_t end, int actId) {
    mActId = actId;
    mActivity.Set(isOpen, begin, end);
    mActivity.RequestAt((HeartBeatController::MSecond() / kDay + 1) * kDay);
    Game::EventMgr().Fire(ExchangeInfoEvent{});
}

int64_t ExchangeController::CollectingEnd() const { return mActivity.End() - DaysOfSpending() * kDay; }
bool ExchangeController::IsCollecting() const {
    return mActivity.IsOpen() && HeartBeatController::MSecond() < CollectingEnd();
}

// ---- The exchange for drops

struct BootyExchangeController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActDropExchangeInfoCommand>{[](BootyExchangeController& me, const Msg::L2C_ActDropExchangeInfo& reply) {
            me.Set(reply.IsOpen, reply.Start, reply.End, reply.ActId);
        }},
    };
};

BootyExchangeController::BootyExchangeController() : ExchangeController("BootyExchangeWnd") {}

const ::DropExchangeBase* BootyExchangeController::Row() const {
    return DropExchangeBaseManager::instance().Find(ActId());
}
int BootyExchangeController::DaysOfSpending() const { return Row() ? Row()->EndTime : 0; }

void BootyExchangeController::ReqInfo() { SendCommand<C2L_ActDropExchangeInfoCommand>(); }
// Requests the exchange's state, and lets the server clear expired drops from the bag.
void BootyExchangeController::Renew() {
    SendCommand<C2L_BagDropActCleanCommand>();
    ReqInfo();
}

// ---- The exchange for points

struct PointExchangeController::Replies {
    static inline const Handlers sAll{
        On<L2C_ActScoreExchangeInfoCommand>{
            [](PointExchangeController& me, const Msg::L2C_ActScoreExchangeInfo& reply) {
                me.mScore = reply.Score;
                me.Set(reply.IsOpen, reply.Start, reply.End, reply.ActId);
            }},
        On<L2C_ActScoreExchangeUpdateCommand>{
            [](PointExchangeController& me, const Msg::L2C_ActScoreExchangeUpdate& push) {
                me.mScore = push.Score;
                Game::EventMgr().Fire(ExchangeInfoEvent{});
            }},
    };
};

PointExchangeController::PointExchangeController() : ExchangeController("PointExchangeWnd") {}

void PointExchangeController::Reset() {
    ExchangeController::Reset();
    mScore = 0;
}

const ::RechargeExchangeBase* PointExchangeController::Row() const {
    return RechargeExchangeBaseManager::instance().Find(ActId());
}
int PointExchangeController::DaysOfSpending() const { return Row() ? Row()->EndTime : 0; }
void PointExchangeController::ReqInfo() { SendCommand<C2L_ActScoreExchangeInfoCommand>(); }

// Returns the step and the progress along all steps. Each step takes an equal part of the way, whatever its points.
PointExchangeController::Progress PointExchangeController::ProgressOf(int score, const std::vector<int32_t>& steps) {
    const auto beyond = std::ranges::upper_bound(steps, score);
    const int step = std::max(static_cast<int>(beyond - steps.begin()) - 1, 0),
              last = static_cast<int>(steps.size()) - 1;
    if (last < 1 || step >= last) return {step, 1};
    const auto from = static_cast<float>(steps[static_cast<size_t>(step)]);
    const auto to = static_cast<float>(steps[static_cast<size_t>(step) + 1]);
    const float part = std::max((static_cast<float>(score) - from) / (to - from), 0.0f);
    return {step, (static_cast<float>(step) + part) / static_cast<float>(last)};
}

}  // namespace VurHotfixRunTime
