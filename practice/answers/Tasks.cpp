// Module 22: tasks, and the boxes that daily tasks open.
#include "practice/Tasks.h"
#include "practice/Answer.h"
#include "practice/Companions.h"

#include "practice/Clock.h"
#include "practice/Farms.h"
#include "practice/Goods.h"
#include "practice/Lists.h"
#include "practice/Moments.h"
#include "practice/run/Loot.h"
#include "protocol/ChapterCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/TaskCommands.h"
#include "tables/Codes.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Tasks.h"

namespace practice {

namespace {

using Msg::TaskOptType;
using Msg::TaskUpdateType;
using Task = std::shared_ptr<Msg::TaskData>;
using List = std::vector<Task>;

enum Tag { Main = 1, Sub, Daily, Items };
enum State { Open, Done, HandedIn };

constexpr int kLiveness = 10;
constexpr int kForesight = 5;  // number of levels by which tasks are offered early
constexpr int kFirstErrands = 2;

Task NewTask(int id) {
    auto task = std::make_shared<Msg::TaskData>();
    task->TaskId = id;
    return task;
}

List& ListOf(Msg::L2C_TaskList& tasks, int tag) {
    switch (tag) {
        case Main: return tasks.MainTask;
        case Daily: return tasks.DailyTask;
        case Items: return tasks.ItemTask;
        default: return tasks.SubTask;
    }
}

// Counts the items that a task asks for. The task is done while the player has them all, and open again without them.
void CountItems(Player& player, const Task& task) {
    const auto* row = TaskBaseManager::instance().Find(task->TaskId);
    if (!row || row->type != static_cast<int>(Deed::HandIn) || row->param.Id.empty()) return;
    int64_t least = row->num;
    for (const int item : row->param.Id) least = std::min(least, CountOwned(player, item));
    task->CurP = static_cast<int32_t>(least);
    task->State = least < row->num ? Open : Done;
}

// Returns the battles that unlock a main task's battle one after another, as far as no other task asks for them.
std::vector<int> WayTo(const TaskBase& task) {
    std::vector<int> way;
    const auto& tasks = TaskBaseManager::instance().Rows();
    const auto* battle = BattleBaseManager::instance().Find(task.target);
    while (battle && !battle->prefixId.ID.empty()) {
        const int before = battle->prefixId.ID.front();
        if (!before || std::ranges::count(tasks, before, &TaskBase::target)) break;
        way.push_back(before);
        battle = BattleBaseManager::instance().Find(before);
    }
    return way;
}

// Updates a main task by the battles that were won already: those on the way count as steps, the task's own battle
// fulfils it.
void CountWay(Player& player, const Task& task) {
    const auto* row = TaskBaseManager::instance().Find(task->TaskId);
    if (!row || row->tag != Main || !row->target) return;
    const auto& passed = player.State<Msg::L2C_CheckPointInfo>().Checkpoint;
    const auto isWon = [&](int battle) { return std::ranges::count(passed, battle) > 0; };
    task->State = isWon(row->target) ? Done : Open;
    task->CurP = task->State == Done ? row->num : static_cast<int32_t>(std::ranges::count_if(WayTo(*row), isWon));
}

// ---- Tasks that are offered beside the main line

// How far a player has come: his level, and his next main task. Both decide which other tasks he is offered.
struct Reach {
    int level, main;  // main: the id of the next main task
};

Reach ReachOf(Player& player, const Msg::L2C_TaskList& tasks) {
    return {static_cast<int>(player.State<Msg::CharacterData>().Level),
            tasks.MainTask.empty() ? std::numeric_limits<int>::max() : tasks.MainTask.front()->TaskId};
}

bool IsPlaceOpen(const TaskBase& row, const Reach& reach) {
    using enum ClientBuildingType;
    constexpr int kBuilding = 10;  // in JumpTo: a building of the town and its page follow
    static const std::map<int, ClientBuildingType> sPlaces{{2, Farm},    {102, Friend}, {105, RetinueDispatch},
                                                           {107, Arena}, {108, Summon}, {202, DailyChanllenge},
                                                           {203, Tower}, {207, Pet}};
    const auto& way = row.JumpTo.wndId.Id;
    if (way.empty()) return true;
    const bool isBuilding = way.front() == kBuilding && way.size() > 1;
    const auto place = sPlaces.find(way.front());
    if (!isBuilding && place == sPlaces.end()) return true;
    const int feature = isBuilding ? way[1] : static_cast<int>(place->second);
    return std::ranges::none_of(FunctionBaseManager::instance().Rows(), [&](const FunctionBase& one) {
        const bool isIts = one.functionId == feature && (one.childId == 0 || one.childId == way.back() + 1);
        return isIts && (one.limit > reach.level || one.taskId >= reach.main);
    });
}

bool IsWithin(const TaskBase& row, const Reach& reach) {
    const bool isNear = row.lv.Min - kForesight <= reach.level && reach.level <= row.lv.Max;
    // Tasks for items need no unlocked place: the player may have the items in his bag.
    return isNear && (row.tag == Items || IsPlaceOpen(row, reach));
}

// Offers the tasks that come within reach between `before` and `now`. The first errands begin at once and are returned.
List Offer(Msg::L2C_TaskList& tasks, const Reach& before, const Reach& now) {
    List begun;
    int errands = 0;
    for (const TaskBase& row : TaskBaseManager::instance().Rows()) {
        if (row.tag < Sub || row.tag > Items) continue;
        const bool isFirst = row.tag == Sub && ++errands <= kFirstErrands;
        if (!IsWithin(row, now) || IsWithin(row, before)) continue;
        List& list = ListOf(tasks, row.tag);
        const auto isIt = [&row](const Task& task) { return task->TaskId == row.id; };
        if (std::ranges::any_of(list, isIt) || std::ranges::count(tasks.ShowTaskId, row.id)) continue;
        if (row.tag == Daily || isFirst)
            list.push_back(NewTask(row.id));
        else
            tasks.ShowTaskId.push_back(row.id);
        if (isFirst) begun.push_back(list.back());
    }
    return begun;
}

const InitialState<Msg::L2C_TaskList> sTasks([](Player& player, Msg::L2C_TaskList& tasks) {
    const auto& rows = TaskBaseManager::instance().Rows();
    const auto first = std::ranges::find(rows, static_cast<int>(Main), &TaskBase::tag);
    if (first != rows.end()) tasks.MainTask.push_back(NewTask(first->id));
    Offer(tasks, {-kForesight, 0}, ReachOf(player, tasks));
});

const On<C2L_ReqShowTaskCommand> sOffered([](Player& player, const auto&) {
    player.Send<L2C_RspShowTaskCommand>(
        [&](auto& reply) { reply.ShowTaskId = player.State<Msg::L2C_TaskList>().ShowTaskId; });
});

void Tell(Player& player, TaskOptType what, int id, const Task& task) {
    const auto* row = TaskBaseManager::instance().Find(id);
    player.Send<L2C_RspTaskUpdateCommand>([&](auto& update) {
        update.UpdateType = static_cast<TaskUpdateType>(row ? row->tag : Sub);
        update.TaskId = id;
        update.OptType = what;
        update.TaskInfo = task;
    });
}

void OfferSince(Player& player, const Reach& before) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    for (const Task& errand : Offer(tasks, before, ReachOf(player, tasks)))
        Tell(player, TaskOptType::Add, errand->TaskId, errand);
    player.Send<L2C_RspShowTaskCommand>([&](auto& notice) { notice.ShowTaskId = tasks.ShowTaskId; });
    player.Send<L2C_RspDailyTaskListCommand>([&](auto& notice) { notice.DailyTask = tasks.DailyTask; });
}

// ---- Liveness: points for daily tasks, which open boxes

const InitialState<Msg::L2C_DailyTaskReward> sLiveness([](Player&, Msg::L2C_DailyTaskReward& day) {
    for (const auto& row : TaskDailyRewardBaseManager::instance().Rows()) {
        day.Boxs.push_back(std::make_shared<Msg::DailyBox>());
        day.Boxs.back()->Idx = row.id - 1;
    }
    day.UpdateTime = NextMidnight();
});

// Opens the daily tasks again after midnight, and shuts their boxes.
void BeginDay(Player& player) {
    auto& day = player.State<Msg::L2C_DailyTaskReward>();
    if (!BeginNextDay(day.UpdateTime)) return;
    day.CurVal = 0;
    for (const auto& box : day.Boxs) box->State = Open;
    for (Task& task : player.State<Msg::L2C_TaskList>().DailyTask) task = NewTask(task->TaskId);
}

// Sends the tasks, for which clients ask again on each new day.
const On<C2L_ReqTaskListCommand> sList([](Player& player, const auto&) {
    BeginDay(player);
    player.SendMessage<L2C_RspTaskListCommand>(player.State<Msg::L2C_TaskList>());
});
const On<C2L_ReqDailyTaskRewardCommand> sDay([](Player& player, const auto&) {
    BeginDay(player);
    player.SendMessage<L2C_RspDailyTaskRewardCommand>(player.State<Msg::L2C_DailyTaskReward>());
});

void TellBox(Player& player, const std::shared_ptr<Msg::DailyBox>& box) {
    player.Send<L2C_RspDailyTaskRewardUpdateCommand>([&](auto& update) {
        update.Type = Msg::TaskRewardType::Rewardbox;
        update.Boxs = box;
    });
}

void AddLiveness(Player& player) {
    auto& day = player.State<Msg::L2C_DailyTaskReward>();
    day.CurVal += kLiveness;
    player.Send<L2C_RspDailyTaskRewardUpdateCommand>([&](auto& update) { update.CurVal = day.CurVal; });
    for (const auto& box : day.Boxs) {
        const auto* row = TaskDailyRewardBaseManager::instance().Find(box->Idx + 1);
        if (box->State != Open || !row || row->progress > day.CurVal) continue;
        box->State = Done;
        TellBox(player, box);
    }
}

const On<C2L_ReqDailyTaskRewardGetCommand, L2C_RspDailyTaskRewardUpdateCommand> sBox(
    [](Player& player, const Msg::C2L_DailyTaskRewardGet& request) {
        BeginDay(player);
        const auto box = Find(player.State<Msg::L2C_DailyTaskReward>().Boxs, &Msg::DailyBox::Idx, request.BoxIndex);
        const auto& row = Need(TaskDailyRewardBaseManager::instance().Find(request.BoxIndex + 1));
        if (Need(box).State != Done) Refuse();
        box->State = HandedIn;
        const Received received = GiveReward(player, row.rewardBaseId);
        TellBox(player, box);
        player.Send<L2C_RspDailyTaskObtainItemCommand>([&](auto& reply) { reply.Oitem = received; });
    });

// ---- Picking up, giving up and handing in tasks

const On<C2L_ReqTaskPickUpCommand, L2C_RspTaskUpdateCommand> sPickUp([](Player& player,
                                                                        const Msg::C2L_TaskPickUp& request) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    const auto* row = TaskBaseManager::instance().Find(request.TaskId);
    if (!row || std::erase(tasks.ShowTaskId, request.TaskId) == 0) Refuse();
    const Task task = NewTask(request.TaskId);
    CountItems(player, task);
    if (row->type == static_cast<int>(Deed::Reclaim)) {  // counts plots added earlier: perhaps none is left to add
        task->CurP = std::min(ReclaimedPlots(player), row->num);
        task->State = task->CurP < row->num ? Open : Done;
    }
    ListOf(tasks, row->tag).push_back(task);
    Tell(player, TaskOptType::Add, request.TaskId, task);
});

const On<C2L_ReqTaskGiveUpCommand, L2C_RspTaskUpdateCommand> sGiveUp([](Player& player,
                                                                        const Msg::C2L_TaskGiveUp& request) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    const auto* row = TaskBaseManager::instance().Find(request.TaskId);
    const auto isIt = [&](const Task& task) { return task->TaskId == request.TaskId; };
    if (!row || row->tag == Main || std::erase_if(ListOf(tasks, row->tag), isIt) == 0) Refuse();
    tasks.ShowTaskId.push_back(request.TaskId);
    Tell(player, TaskOptType::Del, request.TaskId, nullptr);
});

// Counts a task's items anew. Clients ask for this when they believe that the player has them all.
const On<C2L_ReqTaskUpdateCommand> sUpdate([](Player& player, const Msg::C2L_TaskUpdate& request) {
    auto& tasks = player.State<Msg::L2C_TaskList>();
    for (const Task& task : tasks.ItemTask) {
        if (task->TaskId != request.TaskId) continue;
        CountItems(player, task);
        Tell(player, TaskOptType::Update, task->TaskId, task);
    }
});

// Counts the items of all tasks anew whenever a bag changes.
const When sBagsChange(Moment::BagsChange, [](Player& player) {
    for (const Task& task : player.State<Msg::L2C_TaskList>().ItemTask) {
        const int before = task->CurP;
        CountItems(player, task);
        if (task->CurP != before) Tell(player, TaskOptType::Update, task->TaskId, task);
    }
});

std::vector<Goods> Wanted(const TaskBase& row) {
    std::vector<Goods> goods;
    for (const int item : row.type == static_cast<int>(Deed::HandIn) ? row.param.Id : std::vector<int>())
        goods.push_back({item, row.num});
    return goods;
}

// Returns what takes a task's place in its list: a daily task itself, else the next task of its line, or null.
Task NextTask(const TaskBase& row, const Task& task) {
    if (row.tag == Daily) {
        task->State = HandedIn;
        return task;
    }
    return TaskBaseManager::instance().Find(row.nextId) ? NewTask(row.nextId) : nullptr;
}

const On<C2L_ReqTaskSubmitCommand, L2C_RspTaskUpdateCommand> sSubmit([](Player& player,
                                                                        const Msg::C2L_TaskSubmit& request) {
    BeginDay(player);
    auto& tasks = player.State<Msg::L2C_TaskList>();
    const TaskBase& row = Need(TaskBaseManager::instance().Find(request.TaskId));
    List& list = ListOf(tasks, row.tag);
    const auto found = std::ranges::find(list, request.TaskId, [](const Task& task) { return task->TaskId; });
    if (found == list.end() || (*found)->State != Done) Refuse();
    const Task next = NextTask(row, *found);
    if (next && next != *found) CountWay(player, next);
    if (next)
        *found = next;
    else
        list.erase(found);
    // Pays only after the task has left its list: else the changed bag would make the task open again.
    Pay(player, Wanted(row));
    AddCompanionsExperience(player, ExperienceIn(GiveReward(player, row.rewardBaseId)));
    Tell(player, next ? TaskOptType::Update : TaskOptType::Del, request.TaskId, next);
    if (row.tag == Main) OfferAfterMain(player, row.id);
    if (row.tag != Daily) return;
    AddLiveness(player);
    RaisePetLoyalty(player);
});

}  // namespace

void Progress(Player& player, const std::function<bool(const TaskBase&)>& which, int steps) {
    BeginDay(player);
    auto& tasks = player.State<Msg::L2C_TaskList>();
    for (const int tag : {Main, Sub, Daily, Items})
        for (const Task& task : ListOf(tasks, tag)) {
            const auto* row = TaskBaseManager::instance().Find(task->TaskId);
            if (!row || task->State != Open || !which(*row)) continue;
            task->CurP = std::min(task->CurP + steps, row->num);
            if (task->CurP == row->num) task->State = Done;
            Tell(player, TaskOptType::Update, task->TaskId, task);
        }
}

void CountWinForTasks(Player& player, int battle) {
    Progress(
        player, [battle](const TaskBase& task) { return task.target == battle; }, std::numeric_limits<int16_t>::max());
    for (const Task& task : player.State<Msg::L2C_TaskList>().MainTask) {
        const auto* row = TaskBaseManager::instance().Find(task->TaskId);
        if (!row || task->State != Open || !std::ranges::count(WayTo(*row), battle)) continue;
        CountWay(player, task);
        Tell(player, TaskOptType::Update, task->TaskId, task);
    }
}

void Progress(Player& player, Deed deed, int steps) {
    for (const auto count : Counts::All()) count(player, deed, steps);
    Progress(
        player, [deed](const TaskBase& task) { return deed == Deed::Anything || task.type == static_cast<int>(deed); },
        steps);
}

std::vector<Counts::Call>& Counts::All() {
    static std::vector<Call> all;
    return all;
}

bool Means(const std::map<int, Deed>& numbers, int number, Deed deed) {
    const auto known = numbers.find(number);
    return deed == Deed::Anything || (known != numbers.end() && known->second == deed);
}

void OfferAtLevel(Player& player, int before) {
    OfferSince(player, {before, ReachOf(player, player.State<Msg::L2C_TaskList>()).main});
}

void OfferAfterMain(Player& player, int before) {
    OfferSince(player, {static_cast<int>(player.State<Msg::CharacterData>().Level), before});
}

}  // namespace practice
