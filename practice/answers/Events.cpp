// Module 34: the first seven days.
#include "tables/catalogue/Events.h"
#include "practice/Answer.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "protocol/CreateRole.h"
#include "protocol/SevenDayCommands.h"

namespace practice {

namespace {

enum State { Open, Done, Taken };

// ---- The first seven days

const AtFirst<Msg::L2C_SevenDayInfo> sSevenDays([](Player&, Msg::L2C_SevenDayInfo& info) {
    info.UpdateTime = NextMidnight();
    for (const auto& row : SevenDayRewardBaseManager::instance().Rows()) {
        info.RewardInfo.push_back(std::make_shared<Msg::DayRewardInfo>());
        info.RewardInfo.back()->Day = row.day;
        for (const int task : row.ids.id) {
            info.TaskInfo.push_back(std::make_shared<Msg::DayTaskInfo>());
            info.TaskInfo.back()->Tid = task;
        }
    }
    if (info.TaskInfo.empty()) return;
    const auto* first = SevenDayBaseManager::instance().Find(info.TaskInfo.front()->Tid);
    if (first) info.TaskInfo.front()->Step = first->param1;
});

const On<C2L_SevenDayTaskGetCommand, L2C_SevenDayTaskGetCommand> sSevenDaysTask(
    [](Player& player, const Msg::C2L_SevenDayTaskGet& request, auto& reply) {
        auto& info = player.State<Msg::L2C_SevenDayInfo>();
        const auto& row = Need(SevenDayBaseManager::instance().Find(request.Tid));
        auto& task = Need(Find(info.TaskInfo, &Msg::DayTaskInfo::Tid, request.Tid));
        if (task.State != Open || task.Step < row.param1) Refuse();
        reply.Tid = request.Tid;
        reply.State = task.State = Done;
        for (const auto& day : SevenDayRewardBaseManager::instance().Rows()) {
            if (!std::ranges::count(day.ids.id, request.Tid)) continue;
            auto& reward = Need(Find(info.RewardInfo, &Msg::DayRewardInfo::Day, day.day));
            reply.Day = reward.Day;
            reply.Step = ++reward.Step;
        }
        reply.Oitem = GiveReward(player, row.rewardbaseId);
    });

}  // namespace

}  // namespace practice
