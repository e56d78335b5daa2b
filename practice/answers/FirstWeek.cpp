// Module 34: a character's first seven days, each with tasks of its own.
#include "practice/Answer.h"
#include "practice/Bags.h"
#include "practice/Clock.h"
#include "practice/Goods.h"
#include "practice/Guilds.h"
#include "practice/Lists.h"
#include "practice/Mails.h"
#include "practice/Moments.h"
#include "practice/Tasks.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/DailyTower.h"
#include "protocol/Retinue.h"
#include "protocol/SevenDayCommands.h"
#include "tables/catalogue/Events.h"

namespace practice {

namespace {

enum State { Open, Taken };

// States of the player that a task can ask for, by SevenDayBase::main_type. Tasks that ask for deeds stand in kDeeds.
enum Being { Level = 1, Wearing = 8, Passed = 9, InGuild = 10, Climbed = 12, Accompanied = 15 };
const std::map<int, Deed> kDeeds{{2, Deed::Strengthen}, {3, Deed::Rest},      {4, Deed::Hire},
                                 {5, Deed::Train},      {6, Deed::Harvest},   {7, Deed::Duel},
                                 {11, Deed::Challenge}, {13, Deed::Dispatch}, {14, Deed::Listen}};

std::optional<int> StepByState(Player& player, const SevenDayBase& task) {
    switch (task.main_type) {
        case Level: return static_cast<int>(player.Character().Level);
        case InGuild: return GuildOf(player) ? 1 : 0;
        case Passed:
            return static_cast<int>(
                std::ranges::count(player.State<Msg::L2C_CheckPointInfo>().Checkpoint, task.param2));
        case Wearing:
            return static_cast<int>(
                std::ranges::count_if(Bag(player, Msg::BagTag::Equipbar).Cells(), [&](const auto& slot) {
                    return slot->Item->EquipData && slot->Item->EquipData->Quality >= task.param2;
                }));
        case Climbed: return player.State<Msg::L2C_DailyTowerInfo>().HisLayer;
        case Accompanied: return static_cast<int>(player.State<Msg::L2C_RetinueListInfo>().RetinueList.size());
        default: return std::nullopt;
    }
}

void OpenDay(Msg::L2C_SevenDayInfo& info) {
    const auto& day = SevenDayRewardBaseManager::instance().Rows()[info.RewardInfo.size()];
    Add(info.RewardInfo).Day = day.day;
    for (const int task : day.ids.id) Add(info.TaskInfo).Tid = task;
}
const InitialState<Msg::L2C_SevenDayInfo> sFirst([](Player&, Msg::L2C_SevenDayInfo& info) {
    info.UpdateTime = NextMidnight();
    OpenDay(info);
});

void SendLeftovers(Player& player, Msg::L2C_SevenDayInfo& info);

// Returns the week's state. Each midnight opens another day of tasks; the midnight after the last day ends the week.
Msg::L2C_SevenDayInfo& CurrentWeek(Player& player) {
    auto& info = player.State<Msg::L2C_SevenDayInfo>();
    info.UpdateTime = std::min(info.UpdateTime, NextMidnight());  // the clock may have been ahead when the time was set
    for (; info.RetCode == kOk && info.UpdateTime <= Now(); info.UpdateTime += kDay)
        if (std::ssize(info.RewardInfo) < SevenDayRewardBaseManager::instance().Size()) {
            OpenDay(info);
        } else {
            info.RetCode = kRefused;
            SendLeftovers(player, info);
        }
    return info;
}

// Updates how far each task is; returns the tasks that changed.
std::vector<std::shared_ptr<Msg::DayTaskInfo>> Count(Player& player, std::optional<Deed> deed = {}) {
    std::vector<std::shared_ptr<Msg::DayTaskInfo>> changed;
    for (const auto& task : CurrentWeek(player).TaskInfo) {
        const auto& row = Need(SevenDayBaseManager::instance().Find(task->Tid));
        const auto counts = kDeeds.find(row.main_type);
        const bool isDone = deed && counts != kDeeds.end() && counts->second == *deed;
        const int step = std::min(StepByState(player, row).value_or(task->Step + isDone), row.param1);
        if (std::exchange(task->Step, step) != step) changed.push_back(task);
    }
    return changed;
}

const On<C2L_SevenDayInfoCommand> sInfo([](Player& player, const auto&) {
    Count(player);
    player.SendMessage<L2C_SevenDayInfoCommand>(CurrentWeek(player));
});

bool CanTake(const Msg::DayTaskInfo& task, const SevenDayBase& row) {
    return task.State == Open && task.Step >= row.param1;
}
bool CanTake(const Msg::DayRewardInfo& day, const SevenDayRewardBase& row) {
    return day.State == Open && day.Step >= row.step;
}

// Marks a task's reward as taken, and counts the task for the reward of its day; returns that day.
const Msg::DayRewardInfo& Take(Msg::L2C_SevenDayInfo& info, Msg::DayTaskInfo& task) {
    const auto& rows = SevenDayRewardBaseManager::instance().Rows();
    const auto row =
        std::ranges::find_if(rows, [&](const auto& day) { return std::ranges::count(day.ids.id, task.Tid); });
    auto& day = Need(row == rows.end() ? nullptr : Find(info.RewardInfo, &Msg::DayRewardInfo::Day, row->day));
    task.State = Taken;
    ++day.Step;
    return day;
}

void SendLeftovers(Player& player, Msg::L2C_SevenDayInfo& info) {
    Leftovers left(player);
    Count(player);
    for (const auto& task : info.TaskInfo) {
        const auto& row = Need(SevenDayBaseManager::instance().Find(task->Tid));
        if (!CanTake(*task, row)) continue;
        Take(info, *task);
        left.Add(row.rewardbaseId);
    }
    for (const auto& day : info.RewardInfo) {
        const auto& row = Need(SevenDayRewardBaseManager::instance().Find(day->Day));
        if (!CanTake(*day, row)) continue;
        day->State = Taken;
        left.Add(row.rewardbaseID);
    }
    left.Send("七日之约");
}

const On<C2L_SevenDayTaskGetCommand, L2C_SevenDayTaskGetCommand> sTask([](Player& player,
                                                                          const Msg::C2L_SevenDayTaskGet& request,
                                                                          auto& reply) {
    auto& info = CurrentWeek(player);
    const auto& row = Need(SevenDayBaseManager::instance().Find(request.Tid));
    auto& task = Need(Find(info.TaskInfo, &Msg::DayTaskInfo::Tid, request.Tid));
    if (info.RetCode != kOk) Refuse(ErrorCode::SevenDayIsClose);
    if (!CanTake(task, row)) Refuse();
    const auto& day = Take(info, task);
    reply.Day = day.Day;
    reply.Step = day.Step;
    reply.Tid = request.Tid;
    reply.State = task.State;
    reply.Oitem = GiveReward(player, row.rewardbaseId);
});

const On<C2L_SevenDayGetCommand, L2C_SevenDayGetCommand> sDay([](Player& player, const Msg::C2L_SevenDayGet& request,
                                                                 auto& reply) {
    auto& info = CurrentWeek(player);
    const auto& row = Need(SevenDayRewardBaseManager::instance().Find(request.Day));
    auto& day = Need(Find(info.RewardInfo, &Msg::DayRewardInfo::Day, request.Day));
    if (info.RetCode != kOk) Refuse(ErrorCode::SevenDayIsClose);
    if (!CanTake(day, row)) Refuse();
    reply.Day = request.Day;
    reply.State = day.State = Taken;
    reply.Oitem = GiveReward(player, row.rewardbaseID);
});

// Updates the week's tasks, and tells of those that changed.
void CountForWeek(Player& player, std::optional<Deed> deed = {}) {
    if (CurrentWeek(player).RetCode != kOk) return;
    for (const auto& task : Count(player, deed))
        player.Send<L2C_SevenDayTaskInfoCommand>([&](auto& news) {
            news.Tid = task->Tid;
            news.Step = task->Step;
        });
}
const Counts sDeeds([](Player& player, Deed deed, int) { CountForWeek(player, deed); });
const When sRises(Moment::Rises, [](Player& player) { CountForWeek(player); });
const When sSucceeds(Moment::Succeeds, [](Player& player) { CountForWeek(player); });

}  // namespace

}  // namespace practice
