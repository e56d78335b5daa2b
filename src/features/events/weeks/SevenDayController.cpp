/*
 * Keeps the days and tasks that the server lists and derives from them what can be claimed. The
 * reply handlers change the records first and then call Change(), which sets the reminder sign and
 * fires Changed, so that windows can draw themselves anew. A day has begun when it has a record,
 * and a task counts only once its day has begun. mIsOpen follows the answer to the info request: a
 * list turns it on, a refusal turns it off.
 */
#include "features/events/weeks/SevenDayController.h"

#include "clock/HeartBeatController.h"
#include "features/remind/RemindController.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/SevenDayCommands.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Events.h"
#include "ui/rewards/ClaimCell.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const AtLogin<L2C_SevenDayInfoCommand, &SevenDayController::ReqSevenDayInfo> sAtLogin{22};
const HubButton sButton{{.name = "Button_Seven",
                         .press = [] { OpenWindow("SevenSignWnd"); },
                         .reminder = Build_Bubble::SevenDay,
                         .isShown = [] { return Game::Get<SevenDayController>().IsSevenDay(); }}};

template <class Info>
EClaim StateAt(const Info& info, int target) {
    if (!info) return EClaim::NotYet;
    // State is tested first, so a claimed reward stays Taken whatever its Step. With target 3 and
    // State 0, Step 2 gives NotYet and Step 3 gives Ready.
    return info->State != 0 ? EClaim::Taken : info->Step >= target ? EClaim::Ready : EClaim::NotYet;
}

}  // namespace

struct SevenDayController::Replies {
    static void SetDay(SevenDayController& me, int day, const std::function<void(Msg::DayRewardInfo&)>& change) {
        if (!Records::Change(me.mDays, &Msg::DayRewardInfo::Day, day, change))
            Logger::LogErrorFormat("DayRewardInfo is null Day:{0}", day);
    }
    static void SetTask(SevenDayController& me, int id, const std::function<void(Msg::DayTaskInfo&)>& change) {
        // A task missing from the list is logged only while the seven days are open; outside them
        // the list may rightly lack it.
        if (!Records::Change(me.mTasks, &Msg::DayTaskInfo::Tid, id, change) && me.mIsOpen)
            Logger::LogErrorFormat("DayTaskInfo is null ID:{0}", id);
    }

    static inline const Handlers sAll{
        On<L2C_SevenDayInfoCommand>{
            {.isQuiet = true},
            [](SevenDayController& me, const auto& reply) {
                me.mIsOpen = true;
                // Both lists are replaced whole, so a day or task that this reply leaves out loses
                // its old record.
                me.mDays.assign(reply.RewardInfo.begin(), reply.RewardInfo.end());
                me.mTasks.assign(reply.TaskInfo.begin(), reply.TaskInfo.end());
                // Registers the next request with the UpdateTime of this reply, so one accepted
                // reply arranges the next.
                Game::Get<HeartBeatController>().AddHandle(reply.UpdateTime, [&me] { me.ReqSevenDayInfo(); });
                me.Change();
            },
            [](SevenDayController& me, const auto&) {  // refused: the seven days are over or have not begun
                // The lists keep their last contents here. Change() still puts out the sign,
                // because it tests mIsOpen before it looks at them.
                me.mIsOpen = false;
                me.Change();
            },
        },
        On<L2C_SevenDayTaskGetCommand>{[](SevenDayController& me, const auto& reply) {
            // The reply to a task's claim also brings its day's Step. Both records are set before
            // Change(), or the sign would be worked out from a mix of old and new.
            SetTask(me, reply.Tid, [&](auto& task) { task.State = reply.State; });
            SetDay(me, reply.Day, [&](auto& day) { day.Step = reply.Step; });
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.Change();
        }},
        On<L2C_SevenDayGetCommand>{[](SevenDayController& me, const auto& reply) {
            SetDay(me, reply.Day, [&](auto& day) { day.State = reply.State; });
            RewardItemWnd::ShowRewards(reply.Oitem);
            me.Change();
        }},
        On<L2C_SevenDayTaskInfoCommand>{[](SevenDayController& me, const auto& news) {
            // The news brings progress only. State stays as it is, so a task already taken remains
            // Taken.
            SetTask(me, news.Tid, [&](auto& task) { task.Step = news.Step; });
            me.Change();
        }},
    };
};

void SevenDayController::Reset() {
    ControllerBase::Reset();
    mDays.clear();
    mTasks.clear();
    mIsOpen = false;
}

std::shared_ptr<const Msg::DayRewardInfo> SevenDayController::InfoOf(const ::SevenDayRewardBase& day) const {
    return Records::Find(mDays, &Msg::DayRewardInfo::Day, day.day);
}
// Returns the task's state; null before its day, even if the server already lists the task.
std::shared_ptr<const Msg::DayTaskInfo> SevenDayController::InfoOf(const ::SevenDayBase& task) const {
    // A task belongs to the day whose ids list holds it. While only days 1 to 3 have records, a
    // task listed under day 4 alone gives null, and StateOf makes that NotYet.
    const bool isOpen = std::ranges::any_of(SevenDayRewardBaseManager::instance().Rows(), [&](const auto& day) {
        return std::ranges::count(day.ids.id, task.id) > 0 && InfoOf(day);
    });
    return isOpen ? Records::Find(mTasks, &Msg::DayTaskInfo::Tid, task.id) : nullptr;
}
EClaim SevenDayController::StateOf(const ::SevenDayRewardBase& day) const { return StateAt(InfoOf(day), day.step); }
EClaim SevenDayController::StateOf(const ::SevenDayBase& task) const { return StateAt(InfoOf(task), task.param1); }

bool SevenDayController::HasReward(const ::SevenDayRewardBase& day) const {
    // An id without a table row is passed over, so it can neither light the sign nor stop the
    // search.
    return StateOf(day) == EClaim::Ready || std::ranges::any_of(day.ids.id, [this](int id) {
               const auto* task = SevenDayBaseManager::instance().Find(id);
               return task && StateOf(*task) == EClaim::Ready;
           });
}

void SevenDayController::Change() {
    const auto& days = SevenDayRewardBaseManager::instance().Rows();
    const bool isLit = mIsOpen && std::ranges::any_of(days, [this](const auto& day) { return HasReward(day); });
    Game::Get<RemindController>().SetSign(isLit, Build_Bubble::SevenDay, Build_Child::Subset_0);
    Game::EventMgr().Fire(Changed{});
}

void SevenDayController::ReqSevenDayInfo() { SendCommand<C2L_SevenDayInfoCommand>(); }
void SevenDayController::ReqSevenDayTaskGet(int task) {
    SendCommand<C2L_SevenDayTaskGetCommand>([task](auto& request) { request.Tid = task; });
}
void SevenDayController::ReqSevenDayGet(int day) {
    SendCommand<C2L_SevenDayGetCommand>([day](auto& request) { request.Day = day; });
}

}  // namespace VurHotfixRunTime
