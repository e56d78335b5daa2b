/*
 * Draws the days and the chosen day's tasks from SevenDayController and sends the player's claims
 * back to it. Refresh runs at each showing and on each Changed event: it fills the day cells
 * through ShowDay, then Select fills the task rows through GoalOf. Claim states are not stored
 * here. After a claim, the server's reply makes the controller fire Changed, and the window is
 * drawn anew.
 */
#include "features/events/weeks/SevenSignWnd.h"

#include "features/events/weeks/SevenDayController.h"
#include "features/guide/FunctionController.h"
#include "protocol/SevenDay.h"
#include "tables/catalogue/Battles.h"
#include "tables/catalogue/Events.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/shared/JumpWndHelper.h"
#include "ui/shared/Numeral.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<SevenSignWnd, WindowBase>();

namespace {

SevenDayController& SevenDays() { return Game::Get<SevenDayController>(); }

std::string ProgressOf(const ::SevenDayRewardBase& day) {
    constexpr int kReached = 31080;
    const auto info = SevenDays().InfoOf(day);
    const int step = info ? info->Step : 0;
    // A day without a record counts as step 0. With day.step 5 the text is 0/5, and from step 5 on
    // it is the text kReached.
    return step < day.step ? engine::Format("{0}/{1}", step, day.step) : CommonHelper::GetTranslate(kReached);
}

// Returns a task's text, such as "通关【古井】1次(0/1)". param2 may be a battle's id.
std::string TextOf(const ::SevenDayBase& task) {
    constexpr int kBattle = 9;
    const auto* battle = task.main_type == kBattle ? BattleBaseManager::instance().Find(task.param2) : nullptr;
    // With param2 below 1, param1 fills {0} of the name. Otherwise {0} is the battle's name, or
    // param2 itself if there is no battle, and param1 moves to {1}.
    std::string text = task.param2 < 1 ? engine::Format(task.name, task.param1)
                       : battle        ? engine::Format(task.name, battle->name, task.param1)
                                       : engine::Format(task.name, task.param2, task.param1);
    const auto info = SevenDays().InfoOf(task);
    // Goals of 1 and taken tasks get no count. With param1 3 and no record yet, the text ends in
    // (0/3).
    if (task.param1 > 1 && SevenDays().StateOf(task) != EClaim::Taken)
        text += engine::Format("({0}/{1})", info ? info->Step : 0, task.param1);
    return text;
}

std::vector<const ::SevenDayBase*> TasksOf(const ::SevenDayRewardBase& day) {
    std::vector<const ::SevenDayBase*> tasks;
    for (const int id : day.ids.id)
        if (const auto* task = SevenDayBaseManager::instance().FindOrLog(id)) tasks.push_back(task);
    // The sort is stable, so tasks with the same claim order stay in the table's order.
    std::ranges::stable_sort(tasks, {}, [](const auto* task) { return ClaimOrder(SevenDays().StateOf(*task)); });
    return tasks;
}

}  // namespace

void SevenSignWnd::AfterInit() {
    mDays.Use(Find("DayList"), nullptr, "SelectBg");
    mMissions.Use(Find("Content", Find("MissionList")), Find("MissionItem"));
    mEffects = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Button_Close", [this] { Close(); });
}

void SevenSignWnd::AfterShow() {
    Listen<SevenDayController::Changed>(&SevenSignWnd::Refresh);
    // Must come before Refresh, which picks today only if no day is selected.
    mDays.Deselect();
    Refresh();
}

// Shows all days. The chosen day stays chosen; at the first showing, it is today.
void SevenSignWnd::Refresh() {
    if (!SevenDays().IsSevenDay()) return Close();  // the seven days are over
    // Effects of the last drawing go first, or a day claimed since then would keep the one for a
    // ready gift.
    mEffects->ClearAllEffect();
    mDays.Fill(SevenDayRewardBaseManager::instance().Rows(), &SevenDayRewardBase::day,
               [this](engine::Node* cell, const ::SevenDayRewardBase& day) { ShowDay(cell, day); });
    // PresentDay() counts the days begun: with three records, day 3 is chosen.
    Select(mDays.Selected() == Rows::kNone ? SevenDays().PresentDay() : static_cast<int>(mDays.Selected()));
}

void SevenSignWnd::ShowDay(engine::Node* cell, const ::SevenDayRewardBase& day) {
    constexpr int kSpecialDay = 31081, kDone = 41;
    constexpr ClaimCell::Marks kMarks{.taken = "HadCheck"};
    const EClaim state = SevenDays().StateOf(day);
    ClaimCell::Show(
        cell, {.state = state, .reward = day.rewardbaseID, .claim = [id = day.day] { SevenDays().ReqSevenDayGet(id); }},
        kMarks);
    // The handlers hold `day` by reference, so it must be a table row that outlives them, not a
    // temporary.
    for (engine::Node* touched : {cell, Find("Item", cell)})
        RegisterEventClick(touched, [this, cell, &day] { OnClickDay(cell, day); });
    SetText("SpText", CommonHelper::Format(kSpecialDay, Numeral(day.day)), cell);
    SetText("Text_Mission", ProgressOf(day), cell);
    SetDot(cell, SevenDays().HasReward(day), "Alert");
    if (state == EClaim::Ready) mEffects->PlayEffect(kDone, Find("EffectRoot", cell));
}

// A touch chooses a day, a second touch shows what its gift is. A gift that is ready is claimed at once.
void SevenSignWnd::OnClickDay(engine::Node* cell, const ::SevenDayRewardBase& day) {
    // Must be read before Select changes the selection; afterwards even a first touch would look
    // like a second one.
    const bool isChosen = mDays.Selected() == day.day;
    Select(day.day);
    if (isChosen || SevenDays().StateOf(day) == EClaim::Ready) cell->Get<ClaimCell>()->Press();
}

void SevenSignWnd::Select(int day) {
    const auto* row = SevenDayRewardBaseManager::instance().Find(day);
    // A day without a table row leaves the selection and the task list as they are.
    if (!row) return;
    mDays.Select(day);
    mMissions.Fill(TasksOf(*row), &SevenDayBase::id, [this](engine::Node* cell, const ::SevenDayBase& task) {
        GoalRow::Show(cell, GoalOf(task));
        SetActive("NoYet", !SevenDays().InfoOf(task), cell);
    });
}

GoalRow::Goal SevenSignWnd::GoalOf(const ::SevenDayBase& task) {
    GoalRow::Goal goal{
        .name = TextOf(task), .state = SevenDays().StateOf(task), .reward = task.rewardbaseId, .claim = [id = task.id] {
            SevenDays().ReqSevenDayTaskGet(id);
        }};
    // Only a task whose day has begun and which names a target gets a way to go there.
    if (SevenDays().InfoOf(task) && !task.goTo.id.empty()) goal.go = [this, &task] { GoTo(task); };
    return goal;
}

void SevenSignWnd::GoTo(const ::SevenDayBase& task) {
    constexpr int kLocked = 773;
    const auto& function = task.functionId.id;
    // The check needs two ids, a building type and a second value. With fewer, the jump is made
    // without it.
    if (function.size() > 1 &&
        !Game::Get<FunctionController>().GetFunctionOpen(ClientBuildingType{function[0]}, function[1]))
        return TipsWnd::ShowText(kLocked);
    JumpWndHelper::JumpWnd(task.goTo.id, this);
}

}  // namespace VurHotfixRunTime
