#include "features/events/feasts/FeastController.h"

#include "clock/HeartBeatController.h"
#include "features/events/list/ListedActivity.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "protocol/SevenDay2Commands.h"
#include "protocol/SevenDay3Commands.h"
#include "startup/basics/Spans.h"
#include "tables/catalogue/Events.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_SevenDay2InfoCommand, &SevenDay2Controller::ReqSevenDay2Info> sCelebrationAtLogin{41};
const AtLogin<L2C_SevenDay3InfoCommand, &SevenDay3Controller::ReqSevenDay3Info> sReturnAtLogin{51};

template <class Controller>
const Activity& ActivityOf() {
    return Game::Get<Controller>().GetActivity();
}
const ListedActivity sCelebrationListed{"Button_Celebration", "CelebrationWnd", &ActivityOf<SevenDay2Controller>};
const ListedActivity sReturnListed{"Button_Return", "ReturnWnd", &ActivityOf<SevenDay3Controller>};

struct Celebration {
    using Controller = SevenDay2Controller;
    using RequestInfo = C2L_SevenDay2InfoCommand;
    using RequestGoal = C2L_SevenDay2GetCommand;
    using RequestReward = C2L_SevenDay2ScoreGetCommand;
    using Info = L2C_SevenDay2InfoCommand;
    using GoalTaken = L2C_SevenDay2GetCommand;
    using RewardTaken = L2C_SevenDay2ScoreGetCommand;
    using Update = L2C_SevenDay2UpdateItemCommand;
    using Days = SevenDay2BaseManager;
    using Goals = SevenDay2EventManager;
    using Rewards = SevenDay2RewardBaseManager;
    static constexpr auto dot = Build_Bubble::SevenDay2;
    static constexpr auto window = "CelebrationWnd";
    static constexpr int lastDay = 14, prize = 86;
};

struct Return {
    using Controller = SevenDay3Controller;
    using RequestInfo = C2L_SevenDay3InfoCommand;
    using RequestGoal = C2L_SevenDay3GetCommand;
    using RequestReward = C2L_SevenDay3ScoreGetCommand;
    using Info = L2C_SevenDay3InfoCommand;
    using GoalTaken = L2C_SevenDay3GetCommand;
    using RewardTaken = L2C_SevenDay3ScoreGetCommand;
    using Update = L2C_SevenDay3UpdateItemCommand;
    using Days = SevenDay3BaseManager;
    using Goals = SevenDay3EventManager;
    using Rewards = SevenDay3RewardBaseManager;
    static constexpr auto dot = Build_Bubble::SevenDay3;
    static constexpr auto window = "ReturnWnd";
    static constexpr int lastDay = 6, prize = 93;
};

template <class Feast>
FeastController::Plan PlanOf() {
    FeastController::Plan plan;
    for (const auto& day : Feast::Days::instance().Rows()) {
        auto& goals = plan.days.emplace_back();
        for (const int id : day.ids.id) {
            const auto* row = Feast::Goals::instance().FindOrLog(id);
            if (!row) continue;
            const auto& way = row->JumpTo.id;
            const bool leadsThere = !way.empty() && way.front() != 0;
            goals.push_back({id, row->name, row->param, row->reward, leadsThere ? way : std::vector<int32_t>()});
        }
    }
    for (const auto& row : Feast::Rewards::instance().Rows())
        plan.rewards.push_back({row.id, row.rewardbaseID, row.targetScore});
    return plan;
}

template <class Command>
void Send(int id) {
    SendCommand<Command>([id](auto& request) { request.Id = id; });
}

}  // namespace

template <class Feast>
FeastController::Kind FeastController::KindOf() {
    return {.dot = Feast::dot,
            .window = Feast::window,
            .lastDay = Feast::lastDay,
            .prize = Feast::prize,
            .plan = &PlanOf<Feast>,
            .requestInfo = [] { SendCommand<typename Feast::RequestInfo>(); },
            .requestGoal = &Send<typename Feast::RequestGoal>,
            .requestReward = &Send<typename Feast::RequestReward>};
}

SevenDay2Controller::SevenDay2Controller() : FeastController(KindOf<Celebration>()) {}
SevenDay3Controller::SevenDay3Controller() : FeastController(KindOf<Return>()) {}

struct FeastController::Replies {
    static void Merge(Entries& entries, const auto& told) {
        for (const auto& one : told) entries[one->Id] = {one->Count, EClaim{one->State}};
    }
    static void FireUpdate(FeastController& me) {
        me.mActivity.Refresh();
        Game::EventMgr().Fire(FeastUpdateEvent{});
    }

    template <class Feast>
    static Handlers Of() {
        using Controller = typename Feast::Controller;
        return {
            On<typename Feast::Info>{[](Controller& me, const typename Feast::Info::Message& info) {
                if (!info.IsClose) {
                    me.mPlan = me.mKind.plan();
                    me.mScore = info.Score;
                    me.mTasks.clear();
                    me.mScoreRewards.clear();
                    Merge(me.mTasks, info.Item);
                    Merge(me.mScoreRewards, info.ScoreReward);
                }
                me.mActivity.Set(!info.IsClose, 0, info.EndTime);
                FireUpdate(me);
            }},
            On<typename Feast::Update>{[](Controller& me, const typename Feast::Update::Message& update) {
                Merge(me.mTasks, update.UItem);
                Merge(me.mScoreRewards, update.UScoreReward);
                FireUpdate(me);
            }},
            // These replies do not say what was taken: the next update does.
            On<typename Feast::GoalTaken>{[](Controller& me, const typename Feast::GoalTaken::Message& reply) {
                me.mScore = reply.Score;
                RewardItemWnd::ShowRewards(reply.Oitem);
                FireUpdate(me);
            }},
            On<typename Feast::RewardTaken>{[](Controller&, const typename Feast::RewardTaken::Message& reply) {
                RewardItemWnd::ShowRewards(reply.Oitem);
            }},
        };
    }
    static const Handlers sCelebration, sReturn;
};
const Handlers FeastController::Replies::sCelebration = Of<Celebration>();
const Handlers FeastController::Replies::sReturn = Of<Return>();

FeastController::FeastController(const Kind& kind)
    : mKind(kind),
      mActivity({.ask = [this] { ReqInfo(); },
                 .module = Activity::kMidnight,
                 .dot = {{kind.dot}},
                 .isReady = [this] { return IsReady(); },
                 .windows = {kind.window}}) {}

void FeastController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
}

int FeastController::Prize() const { return CommonHelper::GetNumber(mKind.prize, 0); }

int FeastController::ResidueDay() const {
    return static_cast<int>((mActivity.End() - 1) / kDay - HeartBeatController::MSecond() / kDay);
}
int FeastController::CurrentDay() const { return mKind.lastDay - ResidueDay(); }

FeastController::Progress FeastController::Of(const Entries& entries, int id) {
    const auto found = entries.find(id);
    return found == entries.end() ? Progress() : found->second;
}

bool FeastController::TaskState(size_t day) const {
    return day < mPlan.days.size() && std::ranges::any_of(mPlan.days[day], [this](const Goal& goal) {
               return GetTaskInfo(goal.id).state == EClaim::Ready;
           });
}

// Returns whether a reward waits; goals whose day has not come yet do not count.
bool FeastController::IsReady() const {
    for (int day = 0, last = std::min(CurrentDay(), mKind.lastDay); day <= last; ++day)
        if (TaskState(static_cast<size_t>(day))) return true;
    return std::ranges::any_of(mScoreRewards, [](const auto& one) { return one.second.state == EClaim::Ready; });
}

}  // namespace VurHotfixRunTime
