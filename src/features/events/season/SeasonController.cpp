#include "features/events/season/SeasonController.h"

#include "features/guide/FunctionController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "protocol/SeasonCommands.h"
#include "tables/catalogue/Draws.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_SeasonPassInfoCommand, &SeasonController::ReqSeasonPassInfo> sAtLogin{38};
// Says that a request for a price may stay unanswered: no price comes for a level that the player already has.
const Requests::Rare sPrice{Requests::kOpcode<L2C_SeasonPassLvUpCostCommand>};
const HubButton sButton{{.name = "Button_CombatTrial",
                         .press = [] { OpenWindow("CombatTrialWnd"); },
                         .unlock = {{ClientBuildingType::CombatTrial}},
                         .reminder = Build_Bubble::CombatTrial,
                         .isShown = [] { return Game::Get<SeasonController>().GetActivity().IsOpen(); }}};

using GoalList = std::vector<std::shared_ptr<Msg::SeasonPassEvent>>;

bool IsMet(const Msg::SeasonPassEvent& goal) {
    const auto* row = SeasonPassEventBaseManager::instance().Find(goal.EventId);
    return row && goal.EventCount >= row->count;
}

// Copies the counts that the server told into the goals. Returns whether one of them has just been met.
bool Count(GoalList& goals, const GoalList& told) {
    bool isAnyMet = false;
    for (const auto& one : told)
        Records::Change(goals, &Msg::SeasonPassEvent::EventId, one->EventId, [&](auto& goal) {
            const bool wasMet = IsMet(goal);
            goal.EventCount = one->EventCount;
            isAnyMet |= !wasMet && IsMet(goal);
        });
    return isAnyMet;
}

}  // namespace

struct SeasonController::Replies {
    template <class Change>
    static void Apply(SeasonController& me, Change change) {
        if (!me.mInfo) return;
        Records::Replace(me.mInfo, change);
        me.mActivity.Refresh();
        Game::EventMgr().Fire(SeasonPassInfoEvent{});
    }

    static inline const Handlers sAll{
        OnView<L2C_SeasonPassInfoCommand>{
            [](SeasonController& me, const std::shared_ptr<Msg::L2C_SeasonPassInfo>& reply) {
                me.mInfo = reply;
                me.mActivity.Set(reply->StartTime != 0, reply->StartTime, reply->EndTime);
                Game::EventMgr().Fire(SeasonPassInfoEvent{});
            },
            [](SeasonController& me, const Msg::L2C_SeasonPassInfo&) {
                me.mInfo = nullptr;
                me.mActivity.Set(false, 0, 0);
            },
        },
        On<L2C_SeasonPassGetCommand>{[](SeasonController& me, const Msg::L2C_SeasonPassGet& reply) {
            Apply(me, [&](auto& info) {
                info.NormalRewardState = reply.NormalRewardState;
                info.AdvancedRewardState = reply.AdvancedRewardState;
            });
            RewardItemWnd::ShowRewards(reply.Oitem);
        }},
        On<L2C_SeasonPassLvUpCommand>{[](SeasonController& me, const Msg::L2C_SeasonPassLvUp& reply) {
            Apply(me, [&](auto& info) {
                info.Level = reply.Level;
                info.Exp = reply.Exp;
            });
            Game::EventMgr().Fire(SeasonPassLvUpEvent{});
        }},
        On<L2C_SeasonPassLvUpCostCommand>{
            [](SeasonController&, const std::shared_ptr<Msg::L2C_SeasonPassLvUpCost>& reply) {
                Game::EventMgr().Fire(SeasonPassLvUpCostEvent{reply});
            }},
        On<L2C_SeasonPassRechargeStateCommand>{[](SeasonController& me, const Msg::L2C_SeasonPassRechargeState& push) {
            Apply(me, [&](auto& info) { info.RechargeState = push.RechargeState; });
            me.RequestAgain();
        }},
        On<L2C_SeasonPassEventUpdateCommand>{[](SeasonController& me, const Msg::L2C_SeasonPassEventUpdate& push) {
            bool isAnyMet = false;
            Apply(me, [&](auto& info) {
                using enum Msg::SPT_Type;
                if (push.SType == SeasonPassTaskDay) isAnyMet = Count(info.DayEvent, push.DayEvent);
                if (push.SType == SeasonPassTaskWeek) isAnyMet = Count(info.WeekEvent, push.WeekEvent);
                if (push.SType == SeasonPassTaskFight) isAnyMet = Count(info.FightEvent, push.FightEvent);
            });
            if (isAnyMet) me.RequestAgain();
        }},
    };
};

void SeasonController::Reset() {
    ControllerBase::Reset();
    mActivity.Reset();
    mInfo = nullptr;
}

// ---- The season's levels

const ::SeasonPassReward* SeasonController::Row() const {
    return mInfo && mActivity.IsOpen() ? SeasonPassRewardManager::instance().FindOrLog(mInfo->ActId) : nullptr;
}

int SeasonController::MaxLevel() const {
    const auto* row = Row();
    return row ? static_cast<int>(row->Exp.num.size()) : 0;
}

int SeasonController::RewardOf(int level, Track track) const {
    const auto* row = Row();
    if (!row) return 0;
    const auto& rewards = (track == Free ? row->reward1 : row->reward2).id;
    return level < 1 || level > std::ssize(rewards) ? 0 : rewards[static_cast<size_t>(level) - 1];
}

int SeasonController::ExpToNext() const {
    const auto* row = Row();
    const int level = Level();
    return row && level >= 1 && level <= MaxLevel() ? row->Exp.num[static_cast<size_t>(level) - 1] : 0;
}

// ---- How far the player is in the season

int SeasonController::Level() const { return mInfo ? mInfo->Level : 1; }
int SeasonController::Exp() const { return mInfo ? mInfo->Exp : 0; }
bool SeasonController::HasPass() const { return mInfo && mInfo->RechargeState != 0; }

// The reward states have a bit for each level.
constexpr int kBits = 64;
bool SeasonController::IsTaken(int level, Track track) const {
    const int64_t taken = !mInfo ? 0 : track == Free ? mInfo->NormalRewardState : mInfo->AdvancedRewardState;
    return static_cast<uint64_t>(taken) >> (level % kBits) & 1;
}

bool SeasonController::IsReady(int level, Track track) const {
    return level <= Level() && !IsTaken(level, track) && (track == Free || HasPass());
}

bool SeasonController::IsReady() const {
    const int last = std::min(Level(), kBits);  // higher levels share the bits of lower ones
    for (int level = 1; level <= last; ++level)
        if (IsReady(level, Free) || IsReady(level, Paid)) return true;
    return false;
}

GoalList SeasonController::GoalsOf(Goals kind) const {
    if (!mInfo) return {};
    return kind == Daily ? mInfo->DayEvent : kind == Weekly ? mInfo->WeekEvent : mInfo->FightEvent;
}

// ---- Requests to the server

void SeasonController::ReqSeasonPassInfo() { SendCommand<C2L_SeasonPassInfoCommand>(); }
// Requests the season's state again, unless an answer is awaited, which will have the new level.
void SeasonController::RequestAgain() {
    const Requests::Unprompted byItself;
    mAgain.SendAwaiting<L2C_SeasonPassInfoCommand>([this] { ReqSeasonPassInfo(); });
}

void SeasonController::ReqSeasonPassGet(int level, Track track) {
    SendCommand<C2L_SeasonPassGetCommand>([=](auto& request) {
        request.Level = level;
        request.RowTag = track;
    });
}
void SeasonController::ReqSeasonPassGetAll() { ReqSeasonPassGet(0, Free); }

enum { GetCost = 1, Buy = 2 };
static void SendForLevel(int level, int tag) {
    SendCommand<C2L_SeasonPassLvUpCommand>([=](auto& request) {
        request.Level = level;
        request.Tag = tag;
    });
}
void SeasonController::ReqSeasonPassLvUpCost(int level) { SendForLevel(level, GetCost); }
void SeasonController::ReqSeasonPassLvUp(int level) {
    SendForLevel(level, Buy);
    Requests::AnswerAlso(Requests::Count(), Requests::kOpcode<L2C_SeasonPassLvUpCommand>);
}

}  // namespace VurHotfixRunTime
